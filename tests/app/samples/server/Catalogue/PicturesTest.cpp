// Pictures of the catalogue's items, loaded in the ways that screens use.
#include "engine/render/Renderer.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Features/Arena/ArenaTournamentAssets.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct PicturesTest : StartedGame {
  std::set<std::string> Missing;
  std::vector<AssetHandleRef> Handles;

  auto Expect(const std::string& name) {
    Missing.insert(name);
    return [this, name](const AssetHandleRef& handle) {
      if (handle && handle->Asset()) Missing.erase(name);
    };
  }
};

TEST_F(PicturesTest, EachItemAndCharacterHasItsOwnPicture) {
  Start();
  ASSERT_TRUE(GoHome());
  Engine::Ref<AssetFacade> assets = ServiceLookup();
  Engine::Ref<GameItemFacade> items = ServiceLookup();
  auto& loader = AssetBundleLoadFacade::AssetLoader();
  const auto characters = items->GetGameItemsByType<GICharacter>();
  ASSERT_EQ(characters.size(), 24u);
  for (const auto& character : characters) {
    Handles.push_back(assets->GetCharacterTemplate(character->Id(), 1, Expect(character->Name())));
    Handles.push_back(
        loader.LoadAssetAsync(assets->GetCharacterIconPath(*character), Expect(character->Name() + "'s face")));
  }
  for (const std::string name : {"wood", "iron", "war_coins", "boost_cube", "crate_gold", "evolution_stuff"}) {
    Handles.push_back(loader.LoadAssetAsync(assets->GetIconPath(name), Expect(name)));
  }
  for (const std::string name : {"ember_strike", "wall_stubborn"}) {
    Handles.push_back(loader.LoadAssetAsync(assets->GetSkillIconPath(name), Expect(name)));
  }
  for (const std::string name : {"gold", "ticket", "potion_small", "region_north"}) {
    Missing.insert(name);
    assets->GetGameItemSetupIconByIdAsync(name, [this, name](const auto& icon) {
      if (icon && icon->Texture && icon->Texture->IsSvg) Missing.erase(name);
    });
  }
  App->FramesUntil([this] { return Missing.empty(); }, 1000);
  EXPECT_EQ(Missing, std::set<std::string>());
}

// A tournament shows the same picture as a region. When the region's screen releases it, the tournament must keep it.
TEST_F(PicturesTest, APictureReleasedByOneScreenStaysOnTheOthers) {
  Start();
  ASSERT_TRUE(GoHome());
  auto& loader = AssetBundleLoadFacade::AssetLoader();
  const auto load = [&](const std::string& path) {
    const AssetHandleRef handle = loader.LoadAssetAsync(path, {});
    EXPECT_TRUE(App->FramesUntil([&] { return handle->Asset().Get() != nullptr; }));
    return handle;
  };
  const auto picture = load("Assets/UI/Icons/Regions/harbour.svg"), tournament = load("Assets/UI/Arena/harbour.asset");
  picture->Unload();
  Play(5);
  EXPECT_TRUE(tournament->Asset().As<ArenaTournamentAssets>()->Cover);
}

}  // namespace
}  // namespace Quib
