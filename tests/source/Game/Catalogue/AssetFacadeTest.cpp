/*
 * Checks how icons, colors and asset paths are found for catalogue items. Requests made before the
 * setup arrives wait and are answered when it is processed, even if it turns out to be null.
 * Loading into a handle delivers its sprite some frames later, unless the handle is unloaded
 * first. Paths come from the asset records of the catalogue, with fallbacks built from names.
 */
#include "source/Game/Catalogue/AssetFacade.h"

#include "engine/assets/Resources.h"
#include "protocol/assets.h"
#include "source/Game/Catalogue/GameItemSetup.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "tests/support/OwnedItems.h"

namespace Quib {

struct AssetFacadeTest : OwnedItemsTest {
  AssetFacade Assets;
  // Collects the answers in the order they arrive, so one comparison checks both their content and
  // their timing.
  std::string Reported;

  // Gold has a small and a special icon but no regular one, and silver is absent, so the tests can
  // reach the fallbacks.
  static Engine::Ref<GameItemSetup> AuthoredIcons() {
    return Engine::Resources::Read<GameItemSetup>(R"({ "type": "GameItemSetup",
      "currencies": [ { "Id": "gold", "SmallIcon": { "type": "Sprite", "Name": "small" },
                                      "SpecialIcon": { "type": "Sprite", "Name": "special" } } ],
      "regionInfo": { "regions": [ { "Id": "north", "RegionColor": [0, 0, 1, 1],
                                     "SmallIcon": { "type": "Sprite", "Name": "north_tag" } } ] } })");
  }
  void Request(const std::string& id, AssetFacade::EIconType type) {
    Assets.TryGetGameItemIconByTypeAsync(
        id, type, [this](const Engine::Ref<Engine::Sprite>& icon) { Reported += (icon ? icon->Name : "none") + " "; });
  }
};

TEST_F(AssetFacadeTest, EarlyRequestsAreServedOnceTheSetupIsLoaded) {
  Request("gold", AssetFacade::EIconType::Regular);
  Request("gold", AssetFacade::EIconType::Special);
  Request("silver", AssetFacade::EIconType::Small);
  Assets.GetRegionColorAsync("west",
                             [this](const Engine::Color& color) { Reported += color.G == 0 ? "magenta " : "?"; });
  EXPECT_EQ(Reported, "");
  Assets.ProcessGameItemSetup(AuthoredIcons());
  // Answers come in the order of the requests. Gold has no regular icon, so its small one is used,
  // the unknown silver yields none, and the unknown region gets magenta.
  EXPECT_EQ(Reported, "small special none magenta ");
  Assets.GetGameItemIconTagByIdAsync("north", [this](const std::string& tag) { Reported = tag; });
  EXPECT_EQ(Reported, "north_tag");
}

TEST_F(AssetFacadeTest, WithoutASetupIconRequestsEndAtOnce) {
  Request("gold", AssetFacade::EIconType::Regular);
  // A null setup ends the waiting request with no icon, and later requests are answered at once in
  // the same way. A real setup can still follow and is then used.
  Assets.ProcessGameItemSetup({});
  Request("gold", AssetFacade::EIconType::Small);
  EXPECT_EQ(Reported, "none none ");
  EXPECT_TRUE(Assets.IsInitialized());  // the start doesn't wait for the icons
  Assets.ProcessGameItemSetup(AuthoredIcons());
  Request("gold", AssetFacade::EIconType::Small);
  EXPECT_EQ(Reported, "none none small ");
}

TEST_F(AssetFacadeTest, IconsOfTheSetupAreNotDeliveredToClosedScreens) {
  Assets.ProcessGameItemSetup(AuthoredIcons());
  Client::TCurrency record;
  record.Id = record.Name = "gold";
  auto gold = AddModel<GICurrency>(record);
  // Each wrapper stands for one screen's icon slot. Both load the same icon, but only the first is
  // still open when it is delivered.
  auto kept = std::make_shared<AssetFacade::AssetHandleWrapper>(),
       left = std::make_shared<AssetFacade::AssetHandleWrapper>();
  auto report = [this](const AssetHandleRef& handle) { Reported += handle->Asset().As<Engine::Sprite>()->Name; };
  Assets.LoadIcon(kept, gold, report);
  Assets.LoadIcon(left, gold, report);
  // Unloading before the next frames cancels the callback, so "small" is reported once rather than
  // twice.
  left->AssetHandle->Unload();
  EXPECT_EQ(Reported, "");
  App.Frames(2);
  EXPECT_EQ(Reported, "small");
}

TEST_F(AssetFacadeTest, AssetPathsOfAnItemComeFromTheCatalogue) {
  // One asset has an engine path and the other just a name, which leads to different fallbacks
  // below.
  for (auto [id, path] : {std::pair("placed", "Assets/x.png"), {"named", ""}}) {
    Client::TAsset asset;
    asset.Id = id;
    asset.Name = std::string(id) + "_name";
    asset.EnginePath = path;
    AddModel<GIAsset>(asset);
  }
  struct Case {
    const char *Asset, *Icon, *Title, *Key;
  };
  // An engine path wins everywhere and even serves as the localization key. Without one, the icon
  // path is folder, asset name and .png, as in ui/named_name.png, while the key is the asset's id.
  // For "lost", which has no record, the icon path uses the item instead: ui/gold.png.
  for (const Case& c : {Case{"placed", "Assets/x.png", "Assets/x.png", "Assets/x.png"},
                        {"named", "ui/named_name.png", "", "named"},
                        {"lost", "ui/gold.png", "", "lost"}}) {
    Client::TCurrency record;
    record.Id = record.Name = "gold";
    record.AssetsMap = {{Client::TEAssetType::ICON, c.Asset}, {Client::TEAssetType::TITLE_KEY, c.Asset}};
    auto item = MakeItem<GICurrency>(record);
    EXPECT_EQ(Assets.GetMappedAssetEnginePath(*item, EAssetType::Icon, "ui/"), c.Icon);
    EXPECT_EQ(Assets.GetMappedAssetEnginePath(*item, EAssetType::TitleKey), c.Title);
    EXPECT_EQ(LocalizationFacade::GetLocalizationKey(item.get(), "TITLE", item.get(), EAssetType::TitleKey), c.Key);
  }
  // The extension depends on the name: skill_icon_a gets .tif and icon_a gets .png.
  EXPECT_EQ(Assets.GetSkillIconPath("skill_icon_a"), "Assets/UI/Icons/Skills/skill_icon_a.tif");
  EXPECT_EQ(Assets.GetSkillIconPath("icon_a"), "Assets/UI/Icons/Skills/icon_a.png");
}

TEST_F(AssetFacadeTest, ACrateThatCannotBeShownIsReplaced) {
  EXPECT_EQ(AssetFacade::SafeInstantiateCrate({}).Name, "crash_crate");
  // This setup is loaded but isn't a crate, so it is replaced just like a null one.
  EXPECT_EQ(AssetFacade::SafeInstantiateCrate(AuthoredIcons()).Name, "crash_crate");
  EXPECT_TRUE(AssetFacade::SafeLoadCrateSprite({}));
}

}  // namespace Quib
