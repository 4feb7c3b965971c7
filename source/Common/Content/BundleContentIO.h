#pragma once

#include "source/Common/Assets/BundleEntry.h"
#include "source/Common/Content/ContentIO.h"

namespace Quib {

struct BundleEntryListContainer {
  std::vector<BundleEntryRef> BundleEntryList;
  RECORD(BundleEntryListContainer)
};

// One of the server's lists of bundles, as a JSON file. The main one is compressed with gzip.
class BundleContentIO : public BaseContentIO {
 public:
  BundleContentIO(Client::TEGameContentType contentType, const std::string& streamingAssetsPath,
                  const std::string& persistentDataPath, bool isCompressed, ContentServices services = {});

  const std::string& BundleBaseUrl() const { return _bundleBaseUrl; }  // the bundles of the list lie below it
  void SetConfig(const IStaticContentCdnConfig& config) override;
  void DownloadContentToPersistentData(Finished finishUpdateFiles) override;
  void DecompressContentFromStreamingAssetsToPersistentData(Finished callback) override;

  // Reads the file each time. Throws FormatError if it isn't as it was stored. Skips an entry whose name would lead out
  // of the folder of bundles.
  BundleEntryListContainer GetContentFromPersistentData();
  void CompressContentToPersistentData(const BundleEntryListContainer& content);
  void SaveUncompressedBundleEntryList(const BundleEntryListContainer& content);

 private:
  Engine::Routine DownloadBundleEntryListDescriptorFile(std::string bundleCdnPath, Finished finished);
  bool DecompressContentToPersistentData(const std::string& source, const Engine::Bytes& compressedFile);
  void HandleRequestError(const std::string& source, const std::string& reason);
  void Store(const Engine::Bytes& list);
  Engine::Bytes ReadStored();
  Engine::Bytes CreateJsonFile(const BundleEntryListContainer& content);

  std::string _bundleBaseUrl;
};

}  // namespace Quib
