#include "source/Common/Content/ContentVersionFileIO.h"

#include "engine/core/Text.h"
#include "protocol/content_versions.h"

namespace Quib {

std::string TEGameContentTypeExtensions::ToId(Client::TEGameContentType type) {
  return type == Client::TEGameContentType::BUNDLE ? "bundles" : Engine::ToLower(Engine::EnumName(type));
}

DefaultContentVersionFileIO::DefaultContentVersionFileIO(Client::TEGameContentType type,
                                                         const std::string& streamingAssetsPath,
                                                         const std::string& persistentDataPath,
                                                         ContentServices services)
    : _persistentVersionFolder(persistentDataPath + "/GameContentVersions/"), _services(std::move(services)) {
  std::string fileName = TEGameContentTypeExtensions::ToId(type) + "Version.data";
  _streamingVersionFilePath = streamingAssetsPath + "/GameContentVersions/" + fileName;
  _persistentVersionFilePath = _persistentVersionFolder + fileName;
}

std::optional<std::string> DefaultContentVersionFileIO::GetPersistentVersion() {
  if (!_services.File->Exists(_persistentVersionFilePath)) return std::nullopt;
  return _services.File->ReadAllText(_persistentVersionFilePath);
}

void DefaultContentVersionFileIO::GetStreamingAssetsVersion(ResultCallback resultCallback) {
  auto readVersion = [resultCallback = std::move(resultCallback)](const Engine::Bytes& bytes) {
    std::string version(FileIO::TextOf(bytes));
    version.erase(version.find_last_not_of("\r\n") + 1);
    resultCallback(bytes.empty() ? std::nullopt : std::optional(version));
  };
  _services.FileIO->LoadFromStreamingAssets(_streamingVersionFilePath).WhenDone(readVersion);
}

void DefaultContentVersionFileIO::CreatePersistenceVersionFile(const std::string& version) {
  if (!_services.Directory->Exists(_persistentVersionFolder)) {
    _services.Directory->CreateDirectory(_persistentVersionFolder);
  }
  _services.File->WriteAllText(_persistentVersionFilePath, version, TextEncoding::Utf8WithMark);
}

void DefaultContentVersionFileIO::DeletePersistenceVersionFile() { _services.File->Delete(_persistentVersionFilePath); }

}  // namespace Quib
