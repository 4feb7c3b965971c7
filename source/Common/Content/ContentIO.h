#pragma once

#include "source/Common/Content/ContentServices.h"
#include "source/Common/Content/ContentVersionFileIO.h"
#include "source/Common/Content/IStaticContentManager.h"

namespace Quib {

// Content that is one file: where it comes from, and where it is on the device. A download reports once whether the
// file is in place.
struct IContentIO {
  using Finished = Engine::Callback<void(bool)>;

  virtual ~IContentIO() = default;
  virtual const std::string& ContentPath() const = 0;
  virtual std::string StreamingFilePath() const = 0;  // the content as it ships with the game
  virtual void SetConfig(const IStaticContentCdnConfig& config) = 0;
  virtual void DownloadContentToPersistentData(Finished finishUpdateFiles) = 0;
  virtual void DecompressContentFromStreamingAssetsToPersistentData(Finished callback) = 0;
};

class BaseContentIO : public Engine::Object, public IContentIO {
 public:
  BaseContentIO(Client::TEGameContentType contentType, std::string streamingAssetsPath, std::string persistentDataPath,
                bool isCompressed, ContentServices services);
  const std::string& ContentPath() const override { return _contentPath; }
  std::string StreamingFilePath() const override { return _streamingAssetsPath + _finalFilePath; }
  void CopyToStreamingAssets();  // for builds

 protected:
  void CheckPath(const std::string& filePath);  // creates its folder

  const Client::TEGameContentType _contentType;
  const std::string _streamingAssetsPath, _persistentDataPath;
  std::string _contentPath, _filePath, _finalFilePath;  // relative to both folders; final: the downloaded file
  ContentServices _services;
};

// Updates content according to the result of the version check.
struct IContentUpdater {
  using Finished = IContentIO::Finished;

  virtual ~IContentUpdater() = default;
  virtual void UpdateWithPersistentDataVersion(Finished onFinish) = 0;
  virtual void UpdateWithStreamingAssetsVersion(const std::string& version, Finished onFinish) = 0;
  virtual void UpdateFromReceivedVersion(const std::string& version, Finished onFinish) = 0;
};

// Stores a version only once its content is in place. So an update that was interrupted is repeated.
class DefaultContentUpdater : public Engine::Object, public IContentUpdater {
 public:
  DefaultContentUpdater(std::shared_ptr<IContentVersionFileIO> versionFileIO, std::shared_ptr<IContentIO> contentIO);
  void UpdateWithPersistentDataVersion(Finished onFinish) override;
  void UpdateWithStreamingAssetsVersion(const std::string& version, Finished onFinish) override;
  void UpdateFromReceivedVersion(const std::string& version, Finished onFinish) override;

 private:
  Finished NoteVersion(const std::string& version, Finished onFinish);

  std::shared_ptr<IContentVersionFileIO> _versionFileIO;
  std::shared_ptr<IContentIO> _contentIO;
};

}  // namespace Quib
