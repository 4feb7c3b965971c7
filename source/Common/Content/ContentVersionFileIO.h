#pragma once

#include <optional>

#include "source/Common/Content/ContentServices.h"

namespace Quib {

namespace Client {
enum class TEGameContentType : int32_t;  // protocol/content_versions.h
}

struct TEGameContentTypeExtensions {
  static std::string ToId(Client::TEGameContentType type);  // "character_skills": part of file names and addresses
};

// Knows which version of one kind of content is on the device.
struct IContentVersionFileIO {
  using ResultCallback = Engine::Callback<void(std::optional<std::string>)>;

  virtual ~IContentVersionFileIO() = default;
  virtual std::optional<std::string> GetPersistentVersion() = 0;              // empty: nothing is installed
  virtual void GetStreamingAssetsVersion(ResultCallback resultCallback) = 0;  // of what ships with the game; later
  virtual void CreatePersistenceVersionFile(const std::string& version) = 0;
  virtual void DeletePersistenceVersionFile() = 0;
};

class DefaultContentVersionFileIO : public IContentVersionFileIO {
 public:
  DefaultContentVersionFileIO(Client::TEGameContentType type, const std::string& streamingAssetsPath,
                              const std::string& persistentDataPath, ContentServices services = {});
  std::optional<std::string> GetPersistentVersion() override;
  void GetStreamingAssetsVersion(ResultCallback resultCallback) override;
  void CreatePersistenceVersionFile(const std::string& version) override;
  void DeletePersistenceVersionFile() override;

 private:
  std::string _streamingVersionFilePath, _persistentVersionFolder, _persistentVersionFilePath;
  ContentServices _services;
};

}  // namespace Quib
