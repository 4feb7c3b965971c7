/*
 * Determines where a content file lies among the shipped files and on the device, and updates it
 * together with its version. DefaultContentUpdater deletes the stored version, lets the IContentIO
 * fetch the file and writes the new version only when that reports success.
 */
#include "source/Common/Content/ContentIO.h"

#include <filesystem>

#include "engine/core/Log.h"

namespace Quib {

BaseContentIO::BaseContentIO(Client::TEGameContentType contentType, std::string streamingAssetsPath,
                             std::string persistentDataPath, bool isCompressed, ContentServices services)
    : _contentType(contentType),
      _streamingAssetsPath(std::move(streamingAssetsPath)),
      _persistentDataPath(std::move(persistentDataPath)),
      _services(std::move(services)) {
  // For an id "x" the file is "/game_content/x/x.data", with ".gz" added if it is compressed. The
  // leading slash lets the path be appended directly to either folder.
  std::string id = TEGameContentTypeExtensions::ToId(contentType);
  _contentPath = "/game_content/" + id + "/";
  _filePath = _contentPath + id + ".data";
  _finalFilePath = isCompressed ? _filePath + ".gz" : _filePath;
}

void BaseContentIO::CheckPath(const std::string& filePath) {
  std::string folder = std::filesystem::path(filePath).parent_path().string();
  if (!_services.Directory->Exists(folder)) _services.Directory->CreateDirectory(folder);
}

void BaseContentIO::CopyToStreamingAssets() {
  CheckPath(StreamingFilePath());
  // Deleted first so that the copy doesn't meet an older file.
  _services.File->Delete(StreamingFilePath());
  _services.File->Copy(_persistentDataPath + _finalFilePath, StreamingFilePath());
}

// ---- Updates

DefaultContentUpdater::DefaultContentUpdater(std::shared_ptr<IContentVersionFileIO> versionFileIO,
                                             std::shared_ptr<IContentIO> contentIO)
    : _versionFileIO(std::move(versionFileIO)), _contentIO(std::move(contentIO)) {}

// Wraps the caller's callback so that the version is written between the end of the transfer and
// the report. If writing fails, the update counts as failed, although the content is there.
// onFinish is called outside the try, so an error in it isn't mistaken for a failed write.
IContentUpdater::Finished DefaultContentUpdater::NoteVersion(const std::string& version, Finished onFinish) {
  return Engine::Bind(this, [this, version, onFinish](bool isInPlace) {
    try {
      if (isInPlace) _versionFileIO->CreatePersistenceVersionFile(version);
    } catch (const Engine::Error&) {
      Engine::Log::WriteException("The version of new content could not be stored");
      isInPlace = false;
    }
    onFinish(isInPlace);
  });
}

void DefaultContentUpdater::UpdateWithPersistentDataVersion(Finished onFinish) { onFinish(true); }

void DefaultContentUpdater::UpdateWithStreamingAssetsVersion(const std::string& version, Finished onFinish) {
  // Deleted before the content changes, so an interrupted update leaves no version that vouches
  // for it.
  _versionFileIO->DeletePersistenceVersionFile();
  _contentIO->DecompressContentFromStreamingAssetsToPersistentData(NoteVersion(version, std::move(onFinish)));
}

void DefaultContentUpdater::UpdateFromReceivedVersion(const std::string& version, Finished onFinish) {
  _versionFileIO->DeletePersistenceVersionFile();
  _contentIO->DownloadContentToPersistentData(NoteVersion(version, std::move(onFinish)));
}

}  // namespace Quib
