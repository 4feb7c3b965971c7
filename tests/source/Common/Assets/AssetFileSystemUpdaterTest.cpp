/*
 * Checks how an update matches the catalog against shipped and downloaded bundles. One call fills
 * the records and the folder of each usable bundle and passes superfluous downloads to a deleter,
 * which here merely notes their names. The checks run twice on the same maps, since a repeated
 * update must give the same result.
 */
#include "source/Common/Assets/AssetFileSystemUpdater.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"

namespace Quib {
namespace {

struct Deleter : IBundleDeleter {
  std::set<std::string> Deleted;
  void DeleteBundle(const std::string& bundleName) override { Deleted.insert(bundleName); }
};

TEST(AssetFileSystemUpdater, UpToDateFilesAreKeptPreferringShippedOnes) {
  Engine::Device().ShippedFolder = "/shipped";
  Engine::Device().DataFolder = "/data";
  auto entry = [](const std::string& name, uint32_t check) {
    return std::make_shared<BundleEntry>(name, check, 1, "");
  };
  // "both" is listed twice and the first entry counts: with check value 3 neither copy would fit.
  std::vector<BundleEntryRef> catalog{
      entry("both", 2),           entry("shipped", 2),  entry("shipped old", 2), entry("downloaded", 2),
      entry("downloaded old", 2), entry("replaced", 2), entry("missing", 2),     entry("both", 3)};
  AssetFileSystem::StreamingAssetsMap shipped;
  for (auto [name, check] : std::map<std::string, uint32_t>{
           {"both", 2}, {"shipped", 2}, {"shipped old", 1}, {"shipped unlisted", 2}, {"replaced", 1}}) {
    shipped[name] = {name, check, 7, "h"};
  }
  AssetFileSystem::DownloadedMap downloaded;
  for (auto [name, check] : std::map<std::string, uint32_t>{
           {"both", 2}, {"downloaded", 2}, {"downloaded old", 1}, {"downloaded unlisted", 2}, {"replaced", 2}}) {
    downloaded[name] = entry(name, check);
  }
  AssetFileSystem::RecordMap records;
  // Stands for a record of a previous update; it isn't in the catalog, so it must disappear.
  records["earlier"] = entry("earlier", 2);
  AssetFileSystem::PathMap paths;
  // The shipped folder isn't in here yet; Update has to add it.
  AssetFileSystem::PathCatalog folders{"/data/AssetBundles"};
  for (int round = 0; round < 2; ++round) {
    Deleter deleter;
    AssetFileSystemUpdater(deleter).Update(catalog, shipped, downloaded, records, paths, folders);
    std::map<std::string, std::string> found;
    // A path is stored as an index into the folders, and at() throws if that index is out of
    // range.
    for (const auto& [name, record] : records) found[name] = folders.at(size_t(paths.at(name)));
    EXPECT_EQ(found, (std::map<std::string, std::string>{{"both", "/shipped"},
                                                         {"shipped", "/shipped"},
                                                         {"downloaded", "/data/AssetBundles"},
                                                         {"replaced", "/data/AssetBundles"}}));
    // "both" is deleted because the shipped copy suffices. "replaced" stays, as its shipped copy
    // has check value 1 instead of 2.
    EXPECT_EQ(deleter.Deleted, (std::set<std::string>{"both", "downloaded old", "downloaded unlisted"}));
  }
  // The 7 and "h" come from the shipped list; the catalog's entry has 1 and no hash.
  EXPECT_EQ(records["shipped"]->ToString(), "shipped|2|7|h");
}

}  // namespace
}  // namespace Quib
