// Pictures of the catalogue's items, as bindings show them in the cells of long lists.
#include <random>

#include "engine/assets/Resources.h"
#include "engine/ui/Graphic.h"
#include "protocol/consumables.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/EvolutionModel.h"
#include "source/Features/Characters/Figures/CharacterSkinBinding.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/ImageBindings.h"
#include "source/Game/Catalogue/ItemIconBindings.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace {

using namespace Quib;

struct CellViewModel : ViewModel {
  PropertyBinding<Engine::Any> Content;
  DESCRIBED(CellViewModel)
};
DESCRIBE(CellViewModel, ViewModel, Content);

struct ShadowOfFigure : Engine::Component, ILockableFigure {
  std::string Reported;
  void ShowLocked(bool isLocked) override { Reported += isLocked ? "locked " : "free "; }
  DESCRIBED(ShadowOfFigure)
};
DESCRIBE(ShadowOfFigure, Engine::Component);

struct IconsTest : StartedGame {
  std::vector<Engine::Ref<Engine::SceneObject>> Cells;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return The<GadgetService>()->IsListGadgetsRequestDone; }));
  }
  void AddCells(size_t count, const std::string& binding, const std::string& graphic = "Image",
                const std::string& more = "") {
    const auto cell = Engine::Resources::Read<Engine::SceneObject>(
        R"({ "type": "Template", "name": "Cell", "UiRect": {}, "CellViewModel": {}, "children": [
             { "name": "Icon", "UiRect": {}, ")" +
        graphic + R"(": {}, ")" + binding + R"(": { "_bindingProperty": "Content" })" + more + "} ] }");
    for (size_t i = 0; i < count; ++i) Cells.push_back(Engine::Copy(cell));
  }
  static Engine::SceneObject& IconOf(const Engine::SceneObject& cell) { return *cell.Child("Icon"); }
  // Returns the name of the visible picture; "": none.
  static std::string Seen(const Engine::SceneObject& cell) {
    const auto graphic = IconOf(cell).Find<Engine::Graphic>();
    const bool isSeen = graphic->IsEnabled() && graphic->MainTexture().Get() != &Engine::Texture::White();
    return isSeen ? graphic->MainTexture()->Name : "";
  }
  static bool HasWheel(const Engine::SceneObject& cell) {
    const auto wheel = IconOf(cell).Child("LoadingWheelSmall");
    return wheel && wheel->IsActive();
  }
  void Settle() {
    App->FramesUntil([] { return false; }, 40);
  }
};

static std::vector<std::shared_ptr<GIModel>> Goods() {
  std::vector<std::shared_ptr<GIModel>> goods;
  for (const GameItemType type :
       {GameItemType::Currency, GameItemType::Token, GameItemType::Material, GameItemType::Potion, GameItemType::Crate,
        GameItemType::Character, GameItemType::CharacterPiece, GameItemType::Region, GameItemType::AccountExperience,
        GameItemType::GadgetDrop}) {
    for (const auto& item : The<GameItemFacade>()->GetGameItemsByType(type)) goods.push_back(item);
  }
  return goods;
}

TEST_F(IconsTest, AllItemsHavePictures) {
  const auto goods = Goods();
  ASSERT_GT(goods.size(), 50u);
  AddCells(goods.size(), "RewardIconBinding");
  for (size_t i = 0; i < goods.size(); ++i) Cells[i]->Find<CellViewModel>()->Content = goods[i];
  const auto isMissing = [](const auto& cell) { return Seen(*cell).empty(); };
  App->FramesUntil([&] { return std::ranges::none_of(Cells, isMissing); }, 300);
  for (size_t i = 0; i < goods.size(); ++i) {
    EXPECT_FALSE(isMissing(Cells[i])) << goods[i]->Id();
    EXPECT_FALSE(HasWheel(*Cells[i])) << goods[i]->Id();
  }
}

// The pictures arrive late, in any order or never, while a long list is scrolled.
TEST_F(IconsTest, RecycledCellsShowTheRightPictureAndStopLoading) {
  auto goods = Goods();
  AddCells(goods.size(), "RewardIconBinding");
  for (size_t i = 0; i < goods.size(); ++i) Cells[i]->Find<CellViewModel>()->Content = goods[i];
  App->FramesUntil([&] { return std::ranges::none_of(Cells, [](const auto& cell) { return Seen(*cell).empty(); }); });
  std::map<std::string, std::string> pictures;
  for (size_t i = 0; i < goods.size(); ++i) pictures[goods[i]->Id()] = Seen(*Cells[i]);
  Cells.clear();
  App.reset();
  std::filesystem::remove_all(Folder.Path);  // simulates a new device without any pictures
  const std::string icons =
      ContentHost::BundleFolder(ContentHost::Types::AssetBundles, Samples::ContentVersion()) + "ui/icons/";
  Server.DelayResponses(icons + "materials/", 5);
  Server.InjectFault(icons + "characters/", Samples::Fault::Fails, 1'000);
  Start();
  ASSERT_TRUE(GoHome());
  goods = Goods();

  std::mt19937 random(5);
  AddCells(12, "RewardIconBinding");
  std::vector<std::string> shown(Cells.size());
  const auto fault = [&](bool isSettled) -> std::string {
    for (size_t i = 0; i < Cells.size(); ++i) {
      const std::string seen = Seen(*Cells[i]), wanted = shown[i].empty() ? "" : pictures[shown[i]];
      const bool mayLack = !isSettled || The<GameItemFacade>()->GetGameItemById<GICharacter>(wanted);
      if (seen != wanted && !(mayLack && seen.empty())) return shown[i] + " shows " + seen;
      if (isSettled && HasWheel(*Cells[i])) return shown[i] + " still has its wheel";
    }
    return "";
  };
  for (int32_t change = 0; change < 1'000; ++change) {
    const size_t cell = random() % Cells.size();
    const auto& item = goods[random() % goods.size()];
    shown[cell] = random() % 10 == 0 ? "" : item->Id();
    Cells[cell]->Find<CellViewModel>()->Content = shown[cell].empty() ? Engine::Any() : Engine::Any(item);
    if (random() % 7 == 0) IconOf(*Cells[cell]).SetActive(!IconOf(*Cells[cell]).IsActive());
    if (random() % 3 == 0) App->Frame();
    ASSERT_EQ(fault(false), "");
  }
  for (const auto& cell : Cells) IconOf(*cell).SetActive(true);
  WaitInRealTime([&] { return fault(true).empty(); });  // the game's clock is faster than the downloads
  EXPECT_EQ(fault(true), "");
}

TEST_F(IconsTest, EachBindingShowsOnlyItsKindOfItem) {
  const auto item = [](const char* id) { return Engine::Any(The<GameItemFacade>()->GetModelById(id)); };
  const std::string face = "Assets/UI/Icons/Characters/chief.png";
  AssetFacade::SpriteRef picture;
  The<AssetFacade>()->TryGetGameItemIconByTypeAsync("gold", AssetFacade::EIconType::Regular,
                                                    [&picture](const auto& gold) { picture = gold; });
  const auto skill = VadovDataProviderFactory::GetFactory()->GetSkillDataProvider()->GetSkill("ember_1_strike");
  const struct {
    std::string Binding, Graphic;
    Engine::Any Content;
    std::string Seen;
  } cases[] = {
      {"GenericItemIconBinding", "Image", item("piece_ember"), "ember"},
      {"GenericItemIconBinding", "RawImage", item("wood"), "wood"},
      {"RewardIconBinding", "Image", MakeItem<GICrate>(Client::TCrate()), "crash_crate"},
      {"RewardIconBinding", "Image", item("drop_epic_storm"), "set_storm"},
      {"RewardIconBinding", "RawImage", RewardIconContext{The<GameItemFacade>()->GetModelById("gold")}, "gold"},
      {"CharacterIconBinding", "RawImage", item("chief"), "chief"},
      {"CharacterMeshIconBinding", "MeshImage", item("chief"), "chief"},
      {"MaterialIconBinding", "RawImage", item("iron"), "iron"},
      {"SkillIconBinding", "Image", skill, "ember_strike"},
      {"SkillIconBinding", "Image", std::string("wall_stubborn"), "wall_stubborn"},
      {"BundleImageBinding", "Image", face, "chief"},
      {"BundleRawImageBinding", "RawImage", face, "chief"},
      {"BundleCampaignRawImageBinding", "RawImage", face, "chief"},
      {"TagIconBinding", "Image", std::string("group_region_north"), "group_region_north"},
      {"TagIconBinding", "Image", std::string("no_such_tag"), ""},
      {"TagIconBinding", "Image", std::string("group_region_lost"), ""},
      {"RegionIconBinding", "Image", item("region_south"), "group_region_south"},
      {"ImageBinding", "Image", picture, "gold"},
      {"RawImageBinding", "RawImage", picture->Texture, "gold"},
      {"RawImageBinding", "RawImage", RawImageBindingSetup{ERawImageBindingState::On, picture->Texture}, "gold"},
  };
  for (const auto& [binding, graphic, content, seen] : cases) {
    SCOPED_TRACE(binding + " for " + seen);
    Cells.clear();
    AddCells(1, binding, graphic);
    Cells[0]->Find<CellViewModel>()->Content = content;
    App->FramesUntil([&, seen = seen] { return Seen(*Cells[0]) == seen; }, 200);
    Settle();
    EXPECT_EQ(Seen(*Cells[0]), seen);
    EXPECT_FALSE(HasWheel(*Cells[0]));
    Cells[0]->Find<CellViewModel>()->Content = Engine::Any();
    Settle();
    EXPECT_EQ(Seen(*Cells[0]), "");
  }
}

TEST_F(IconsTest, ACampaignPictureIsShownAgainWhenItsScreenReopens) {
  AddCells(1, "BundleCampaignRawImageBinding", "RawImage");
  Cells[0]->Find<CellViewModel>()->Content = std::string("Assets/UI/Icons/Characters/chief.png");
  ASSERT_TRUE(App->FramesUntil([&] { return Seen(*Cells[0]) == "chief"; }, 200));
  Cells[0]->SetActive(false);
  Cells[0]->SetActive(true);
  const auto image = IconOf(*Cells[0]).Find<Engine::RawImage>();
  EXPECT_TRUE(image->Texture || image->Color.A == 0);
  EXPECT_TRUE(App->FramesUntil([&] { return Seen(*Cells[0]) == "chief" && image->Color.A == 1; }, 200));
}

TEST_F(IconsTest, AnAddressIsDownloadedAndStopsLoadingEvenIfMissing) {
  const std::string start("\x89PNG\r\n\x1A\n\0\0\0\0IHDR\0\0\0\x09\0\0\0\x05", 24);  // 9 pixels wide
  Server.Content().Serve("/pictures/star.png", {start});
  AddCells(1, "DownloadableRawImageBinding", "RawImage");
  auto& address = Cells[0]->Find<CellViewModel>()->Content;
  const auto width = [this] {
    const auto image = IconOf(*Cells[0]).Find<Engine::RawImage>();
    return image->IsEnabled() && image->Texture ? image->Texture->Width : 0;
  };
  for (const bool isThere : {true, false, true}) {
    address = std::string("https://cdn/pictures/") + (isThere ? "star.png" : "lost.png");
    EXPECT_TRUE(HasWheel(*Cells[0]));
    EXPECT_EQ(width(), 0);
    EXPECT_TRUE(WaitInRealTime([&] { return !HasWheel(*Cells[0]); }));
    EXPECT_EQ(width(), isThere ? 9 : 0);
  }
  IconOf(*Cells[0]).SetActive(false);
  EXPECT_EQ(width(), 0);
  IconOf(*Cells[0]).SetActive(true);
  EXPECT_TRUE(WaitInRealTime([&] { return width() == 9; }));
}

TEST_F(IconsTest, ACharacterIsShownInTheLastRequestedSkin) {
  ASSERT_TRUE(App->FramesUntil([] { return AssetBundleLoadFacade::AssetLoader().BundleTree() != nullptr; }));
  AddCells(1, "CharacterSkinBinding", "RawImage", R"(, "children": [{ "name": "Look", "ShadowOfFigure": {} }])");
  auto& skin = Cells[0]->Find<CellViewModel>()->Content;
  auto& shadow = *IconOf(*Cells[0]).Child("Look")->Find<ShadowOfFigure>();
  const auto standing = [this] {
    std::string names;
    for (const auto* child : IconOf(*Cells[0]).Children()) {
      if (child->Name != "Look") names += child->Name + " ";
    }
    return names;
  };
  const auto who = [](const char* id) { return The<GameItemFacade>()->GetGameItemById<GICharacter>(id); };
  skin = CharacterSkinInfo{who("ember"), 1, true};
  App->Frame();
  skin = CharacterSkinInfo{who("chief"), 1, true};  // the same skin, of another character
  ASSERT_TRUE(App->FramesUntil([&] { return shadow.Reported == "locked "; }));
  EXPECT_EQ(standing(), "chief ");
  skin = CharacterSkinInfo{who("chief"), 1, false};
  EXPECT_EQ(shadow.Reported, "locked free ");
  IconOf(*Cells[0]).SetActive(false);
  App->Frames(5);
  EXPECT_EQ(standing(), "");
  IconOf(*Cells[0]).SetActive(true);
  EXPECT_TRUE(App->FramesUntil([&] { return standing() == "chief "; }));
  skin = CharacterSkinInfo{who("ember"), 9, true};
  EXPECT_TRUE(App->FramesUntil([&] { return standing() == "ember "; })) << "in the default skin";
  skin = Engine::Any();
  App->Frames(5);
  EXPECT_EQ(standing(), "");
}

}  // namespace
