Pod::Spec.new do |s|
  s.name = 'TruncatedText'
  s.version = '1.0.0'
  s.summary = 'Prevents a crash when React Native shortens a text'
  s.author = 'ZELVAN'
  s.homepage = 'https://zelvan.example'
  s.platforms = { :ios => '16.4' }
  s.source = { git: '' }
  s.source_files = '*.m'
end
