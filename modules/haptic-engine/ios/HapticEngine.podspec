Pod::Spec.new do |s|
  s.name = 'HapticEngine'
  s.version = '1.0.0'
  s.summary = 'Plays haptic patterns'
  s.author = 'ZELVAN'
  s.homepage = 'https://zelvan.example'
  s.platforms = { :ios => '16.4' }
  s.source = { git: '' }
  s.static_framework = true
  s.frameworks = 'CoreHaptics'
  s.dependency 'ExpoModulesCore'
  s.source_files = '*.swift'
end
