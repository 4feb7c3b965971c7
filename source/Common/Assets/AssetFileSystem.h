#pragma once

#include <optional>
#include <unordered_map>

#include "engine/core/Routine.h"
#include "source/Common/Assets/BundleEntry.h"
#include "source/Common/Assets/LazyContainerWriter.h"

namespace Quib {

enum class EErrorBehaviour : int32_t;

struct IBundleDeleter {
  virtual ~IBundleDeleter() = default;
  virtual void DeleteBundle(const std::string& bundleName) = 0;  // deletes its download, if there is one
};
struct BundleDeleter : IBundleDeleter {
  void DeleteBundle(const std::string& bundleName) override;
};

// Knows which bundles are on this device, in which folder each one is, and whether its file is intact.
class AssetFileSystem : public Engine::Object {
 public:
  using RecordMap = LazyWritableDictionary<std::string, BundleEntryRef>;             // by name
  using DownloadedMap = std::unordered_map<std::string, BundleEntryRef>;             // by name
  using StreamingAssetsMap = std::unordered_map<std::string, AssetFileSystemEntry>;  // by name
  using PathMap = std::unordered_map<std::string, int32_t>;                          // name -> place in the catalog
  using PathCatalog = std::vector<std::string>;                                      // folders

  AssetFileSystem();  // begins to read what is on the device
  bool IsInitialized() const { return _isInitialized; }
  void Stop();   // clears all data; the files stay
  void Reset();  // does the same, and starts again

  // Updates the device to match the server's list: deletes outdated files, and their records. From then on, the
  // recorded bundles have their paths.
  void UpdateAssetFileSystem(const std::vector<BundleEntryRef>& bundleCatalog);
  void SaveAssetFileSystem();  // after the frame

  bool HasIntegrityChecks(const std::string& bundleName) const;  // whether the bundle is recorded
  struct FileIntegrity {
    uint32_t IntegrityCheck = 0, CRC = 0;
    std::string Hash;
  };
  std::optional<FileIntegrity> TryGetFileIntegrityFromMap(const std::string& bundleName) const;
  std::optional<std::string> ResolveBundlePath(const std::string& bundle) const;  // the file need not be there

  static int32_t PlaceOf(const std::string& folder, PathCatalog& catalog);  // adds a new folder to the catalog

  // Records a download. Returns false if it is known already (unless forced), or if there is no file.
  bool AddFile(const BundleEntryRef& bundleEntry, bool forceAdd);
  void AddToAvailableFile(const BundleEntryRef& bundleEntry);
  void RemoveBundlePathForReDownloadFile(const std::string& bundleName);  // forgets it and deletes its download

  static bool CheckBundleIntegrity(const BundleEntry& bundleEntry);  // of a new download; any thread
  // Returns whether a bundle's file matches its record, and sets `bundleEntry` to the record. Doesn't read files that
  // ship with the game.
  bool CheckBundleIntegrity(const std::string& bundleName, BundleEntryRef& bundleEntry) const;
  // Any thread; reads the whole file.
  static bool CheckBundleFileIntegrity(const BundleEntry& bundleEntry, const std::string& fullFilenamePath);
  static std::optional<uint32_t> CalculateHashFromFile(const std::string& path);

  static bool CreateFile(const std::string& directory, const std::string& filename, const Engine::Bytes& data);
  static bool IsDiskFullException(const std::exception& exception);
  static bool IsDiskFull(std::error_code problem);
  static void DispatchIOException(EErrorBehaviour behaviour, const std::string& errorMessage);

 private:
  Engine::Routine Initialize();
  static Engine::Routine DiscardDeprecatedAssetList(std::string filename);
  void LoadAssetFileSystem(const std::string& fileName);
  Engine::Routine GetStreamingAssetsFiles();
  DownloadedMap GetDownloadedFiles() const;

  RecordMap _persistentEntriesMap;
  StreamingAssetsMap _streamingAssetsFiles;
  PathCatalog _bundlesPathsCatalog;
  PathMap _bundlesPathsMap;
  Engine::Owned<LazyContainerWriter> _lazyWriter;
  BundleDeleter _bundleDeleter;
  Engine::RoutineHandle _initialization;
  bool _isInitialized = false;
};

}  // namespace Quib
