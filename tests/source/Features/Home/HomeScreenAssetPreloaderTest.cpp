#include "source/Features/Home/HomeScreenAssetPreloader.h"

#include "tests/support/BundleDevice.h"

namespace Quib {

TEST(HomeScreenAssetPreloaderTest, AnAssetReplacedWhileLoadingIsNeverShown) {
  BundleDevice device({{"BuiltIn/data/HomeScreenItems.asset", R"({ "type": "ItemsFileDataAsset", "_files": [
      { "Type": "Bank", "FilePath": "Assets/bank.txt" }, { "Type": "Store", "FilePath": "Assets/store.txt" } ] })"}});
  for (const char* name : {"bank", "store", "snow"}) device.Add(name);
  device.Start();
  HomeScreenAssetPreloader things;
  auto shown = [&](EHomeScreenItemType type) {
    auto handle = things.GetAssetForHomeScreenItem(type);
    return handle ? handle->AssetPath() : "";
  };
  things.Preload();
  things.SetPathForHomeScreenItem(EHomeScreenItemType::Store, "Assets/snow.txt");
  for (auto type : {EHomeScreenItemType::Store, EHomeScreenItemType::Bank}) {  // in any order
    EXPECT_TRUE(device.App.FramesUntil([&] { return !shown(type).empty(); }));
  }
  EXPECT_EQ(shown(EHomeScreenItemType::Bank), "Assets/bank.txt");
  EXPECT_EQ(shown(EHomeScreenItemType::Store), "Assets/snow.txt");
  EXPECT_EQ(shown(EHomeScreenItemType::Wheel), "");
  EXPECT_FALSE(things.IsDefaultObject(EHomeScreenItemType::Store));
  things.ResetPathForHomeScreenItem(EHomeScreenItemType::Store);
  EXPECT_TRUE(things.IsDefaultObject(EHomeScreenItemType::Store));
}

}  // namespace Quib
