#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <map>

#include "engine/Application.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"
#include "framework/Framework.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleLoaderV2.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "tests/support/TestFolder.h"

namespace Quib {

// A device that already has bundles of content, packed by the test, so that nothing is downloaded.
struct BundleDevice {
  TestFolder Folder;
  Engine::Application App;
  std::vector<BundleEntryRef> Catalog;
  std::string Manifest;

  using FileTexts = std::map<std::string, std::string>;
  explicit BundleDevice(const FileTexts& shippedAssets = {})
      : App({.Assets = Ship(shippedAssets), .Data = Folder.Path + "/data"}) {
    std::filesystem::current_path(Folder.Path);
    Morvent::AddFramework();
    App.Start();
    AssetBundleQueueManager::Instance().PauseDownloads();
    EXPECT_TRUE(App.FramesUntil([] { return AssetBundleManager::Instance().IsInitialized(); }));
  }
  ~BundleDevice() { std::filesystem::current_path("/"); }

  static AssetFileSystem& Files() { return AssetBundleManager::Instance().FileSystem(); }
  static AssetBundleLoaderV2& Loader() {
    return dynamic_cast<AssetBundleLoaderV2&>(AssetBundleLoadFacade::AssetLoader());
  }

  // Lists a bundle that contains one text with the bundle's own name, and puts it on the device.
  BundleEntryRef Add(const std::string& name, const std::string& dependencies = "", bool isThere = true) {
    Manifest += (Manifest.empty() ? "\"" : ", \"") + name + "\": [" + dependencies + "]";
    std::string asset = "Assets/" + name + ".txt";
    Folder.Write(asset, "text of " + name);
    return AddFile(name, {asset}, isThere);
  }
  BundleEntryRef AddFile(const std::string& name, const std::vector<std::string>& assets, bool isThere = true) {
    std::string file = AssetBundlePath(name);
    Engine::Bundle::Pack(file, assets);
    uint32_t check = Engine::Crc32OfFile(file);
    auto entry = std::make_shared<BundleEntry>(name, check, check, "hash");
    entry->Status = BundleEntry::Statuses::OptionalContent;
    Catalog.push_back(entry);
    if (isThere) {
      Files().AddFile(entry, true);
    } else {
      std::filesystem::rename(file, Folder.Path + "/server");
    }
    return entry;
  }
  static std::string AssetBundlePath(const std::string& name) {
    return Engine::Device().DataFolder + "/AssetBundles/" + name;
  }
  void Start() {
    Folder.Write("AssetBundleManifest.asset", R"({"type": "BundleManifest", "Bundles": {)" + Manifest + "}}");
    AddFile("android", {"AssetBundleManifest.asset"});
    AssetBundleManager::Instance().HandleContent(Catalog);
    Loader().Initialize();
    ASSERT_TRUE(Loader().IsInitialized());
  }

 private:
  std::string Ship(const FileTexts& assets) const {
    for (const auto& [name, text] : assets) Folder.Write("shipped/" + name, text);
    return Folder.Path + "/shipped";
  }
};

}  // namespace Quib
