Pod::Spec.new do |s|
  s.name = 'TypedText'
  s.version = '1.0.0'
  s.summary = 'Keeps React Native from replacing a text while the player types'
  s.author = 'ZELVAN'
  s.homepage = 'https://zelvan.example'
  s.platforms = { :ios => '16.4' }
  s.source = { git: '' }
  s.source_files = '*.m'
end
