/*
 * Fetches a list of bundles from the server or from the files shipped with the game, and keeps it
 * on the device as JSON. Both ways lead through DecompressContentToPersistentData, which stores a
 * list only after it could be parsed, and report the result to a callback. SetConfig has to run
 * before a download, because it builds the base address. Reading checks the stored list against
 * its checksum and drops entries without a usable name.
 */
#include "source/Common/Content/BundleContentIO.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
#include "engine/net/WebRequest.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/content_versions.h"
#include "source/Common/Assets/AssetFileSystem.h"
#include "source/Common/Errors/ServiceErrorNotifier.h"

namespace Quib {

using Client::TEGameContentType;

DESCRIBE(BundleEntryListContainer, void, BundleEntryList);

BundleContentIO::BundleContentIO(TEGameContentType contentType, const std::string& streamingAssetsPath,
                                 const std::string& persistentDataPath, bool isCompressed, ContentServices services)
    : BaseContentIO(contentType, streamingAssetsPath, persistentDataPath, isCompressed, std::move(services)) {}

// ---- Addresses

static const char* FolderOf(TEGameContentType type) {
  switch (type) {
    case TEGameContentType::TUTORIAL:
      return "ftue";
    case TEGameContentType::CHARACTER_SKILLS:
      return "skills";
    case TEGameContentType::CHARACTER_STATS:
      return "stats";
    // Without a folder, SetConfig leaves the address as it was built.
    default:
      return nullptr;
  }
}

static std::string Replace(std::string text, std::string_view from, std::string_view to) {
  // Continues behind the inserted text, so a replacement that contains `from` isn't replaced
  // again: "a/b" with "a" to "aa" becomes "aa/b" and the search goes on at 2. `from` must not be
  // empty, as it would be found again and again without end.
  for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size()) {
    text.replace(at, from.size(), to);
  }
  return text;
}

void BundleContentIO::SetConfig(const IStaticContentCdnConfig& config) {
  // No slash is added after the base path, so it has to end with one. From "x/bundles/", version
  // "1.5" and platform "P" comes "x/bundles/1.5/P", and for the tutorial
  // "x/static-content/1.5/P/ftue".
  _bundleBaseUrl = config.CdnBasePath + config.Version + "/" + _services.Platform->GetPlatformName();
  if (const char* folder = FolderOf(_contentType)) {
    _bundleBaseUrl = Replace(_bundleBaseUrl, "bundles", "static-content") + "/" + folder;
  }
}

// ---- Installation

void BundleContentIO::DownloadContentToPersistentData(Finished finishUpdateFiles) {
  // The file path begins with a slash, so none is needed in between. The routine gets its own copy
  // of the address, and a later SetConfig doesn't affect a running download.
  _services.EventProxy->StartRoutine(
      DownloadBundleEntryListDescriptorFile(_bundleBaseUrl + _finalFilePath, std::move(finishUpdateFiles)));
}

Engine::Routine BundleContentIO::DownloadBundleEntryListDescriptorFile(std::string bundleCdnPath, Finished finished) {
  const std::string url = Engine::EscapeUrl(bundleCdnPath, true);
  Engine::WebRequest request("GET", url);
  request.StallSeconds = ContentStallSeconds;
  Engine::WebReply reply = co_await request.Send();
  bool isThere = reply.Result == Engine::WebResult::Success;
  if (!isThere) HandleRequestError(url, reply.Error);
  // After a failed request the body isn't looked at, so the error is reported once. The callback
  // is called either way.
  finished(isThere && DecompressContentToPersistentData(url, reply.Body));
}

void BundleContentIO::DecompressContentFromStreamingAssetsToPersistentData(Finished callback) {
  _services.FileIO->LoadFromStreamingAssets(StreamingFilePath())
      .WhenDone(Engine::Bind(this, [this, callback](Engine::Bytes bytes) {
        // The shipped file passes the same checks as a download, so a damaged one doesn't replace
        // the stored list either.
        callback(DecompressContentToPersistentData(StreamingFilePath(), bytes));
      }));
}

// The old list stays unless the new one can be read as a whole.
bool BundleContentIO::DecompressContentToPersistentData(const std::string& source,
                                                        const Engine::Bytes& compressedFile) {
  try {
    // The content type decides this, while isCompressed in the constructor only determines the
    // file name. The two have to agree.
    bool isPacked = _contentType == TEGameContentType::BUNDLE;
    Engine::Bytes list = isPacked ? _services.CompressionManager->Decompress(compressedFile) : compressedFile;
    // The emptiness test has to come first, since list[0] needs a byte. The list must begin with
    // the brace itself; even a space before it is rejected.
    if (list.empty() || list[0] != '{') throw Engine::FormatError("Invalid Json File.");
    // The result is dropped. Parsing serves to throw here, before Store overwrites the old list.
    _services.JsonManager->FromJson<BundleEntryListContainer>(FileIO::TextOf(list));
    Store(list);
    return true;
  } catch (const Engine::Error& error) {
    // A full disk says nothing about the list, so it is reported as a storage error and not as a
    // failed download.
    if (AssetFileSystem::IsDiskFullException(error)) {
      AssetFileSystem::DispatchIOException(EErrorBehaviour::StorageError, error.Text());
    } else {
      HandleRequestError(source, error.Text());
    }
    return false;
  }
}

void BundleContentIO::HandleRequestError(const std::string& source, const std::string& reason) {
  const char* packing = _contentType == TEGameContentType::BUNDLE ? ", packed by gzip" : "";
  const std::string errorDetails = source + " has to be a list of bundles in JSON" + packing + ". " + reason;
  Engine::Log::Warning(errorDetails);
  Engine::Ref<IErrorNotifier> notifier = _services.ServiceErrorNotifier;
  // The services may come without a notifier, as they are an optional argument of the constructor.
  // Then the registered one is used.
  if (!notifier) notifier = Glidan::ServiceFactory::Instance().Resolve<Quib::ServiceErrorNotifier>();
  notifier->NotifyServiceError(
      ClientError(EServiceErrorGroup::Content, EClientErrorType::BundleListDescriptorDownloadFailed, errorDetails));
}

// ---- The list

// The checksum shows later whether the file is intact: one missing letter would hide a bundle forever.
static Engine::Bytes CheckOf(const Engine::Bytes& list) {
  const std::string check = std::to_string(Engine::Crc32(list));
  return {check.begin(), check.end()};
}
// Both the downloaded and the locally saved list go through here, so neither is without a
// checksum. If the game stops between the two writes, the old checksum doesn't fit the new list,
// and ReadStored rejects it.
void BundleContentIO::Store(const Engine::Bytes& list) {
  const std::string path = _persistentDataPath + _filePath;
  CheckPath(path);
  _services.File->WriteAllBytes(path, list);
  _services.File->WriteAllBytes(path + ".check", CheckOf(list));
}
Engine::Bytes BundleContentIO::ReadStored() {
  const std::string path = _persistentDataPath + _filePath;
  Engine::Bytes list = _services.File->ReadAllBytes(path);
  const bool hasCheck = _services.File->Exists(path + ".check");  // older versions of the game wrote no checksum
  if (hasCheck && _services.File->ReadAllBytes(path + ".check") != CheckOf(list)) {
    throw Engine::FormatError(path + " was changed.");
  }
  return list;
}

BundleEntryListContainer BundleContentIO::GetContentFromPersistentData() {
  std::string path = _persistentDataPath + _filePath;
  // The plain file takes precedence. The compressed one is read only if there is no plain one, and
  // it has no checksum of its own.
  const Engine::Bytes list = _services.File->Exists(path)
                                 ? ReadStored()
                                 : _services.CompressionManager->Decompress(_services.File->ReadAllBytes(path + ".gz"));
  auto content = _services.JsonManager->FromJson<BundleEntryListContainer>(FileIO::TextOf(list));
  // Null entries have to be caught before their name is checked. Bad entries are removed only from
  // the result; the stored file keeps them.
  std::erase_if(content.BundleEntryList, [](const BundleEntryRef& entry) {
    if (entry && entry->HasSafeName()) return false;
    Engine::Log::Error("Invalid bundle name '" + (entry ? entry->LocalPath : "") + "'.");
    return true;
  });
  return content;
}

Engine::Bytes BundleContentIO::CreateJsonFile(const BundleEntryListContainer& content) {
  std::string text = _services.JsonManager->ToJson(content);
  return {text.begin(), text.end()};
}

void BundleContentIO::SaveUncompressedBundleEntryList(const BundleEntryListContainer& content) {
  Store(CreateJsonFile(content));
}

// Leaves a plain list beside it untouched, and as long as that exists,
// GetContentFromPersistentData won't read this file.
void BundleContentIO::CompressContentToPersistentData(const BundleEntryListContainer& content) {
  CheckPath(_persistentDataPath + _filePath);
  _services.File->WriteAllBytes(_persistentDataPath + _filePath + ".gz",
                                _services.CompressionManager->Compress(CreateJsonFile(content)));
}

}  // namespace Quib
