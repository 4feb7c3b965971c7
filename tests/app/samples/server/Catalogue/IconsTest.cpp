// The pictures of what the catalogue knows, as bindings show them on the cells of long lists.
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
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/ItemIconBindings.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/Collaborator.h"
#include "tests/support/StartedGame.h"

namespace IconsTestWorld {

using namespace Quib;

struct CellViewModel : ViewModel {
  PropertyBinding<Engine::Any> Content;
  DESCRIBED(CellViewModel)
};
DESCRIBE(CellViewModel, ViewModel, Content);

struct ShadowOfFigure : Engine::Component, ILockableFigure {
  std::string Told;
  void ShowLocked(bool isLocked) override { Told += isLocked ? "locked " : "free "; }
  DESCRIBED(ShadowOfFigure)
};
DESCRIBE(ShadowOfFigure, Engine::Component);

struct IconsTest : StartedGame {
  std::vector<Engine::Ref<Engine::SceneObject>> Cells;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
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
  // The name of the picture that is seen there; "": none.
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
        GameItemType::Character, GameItemType::CharacterPiece, GameItemType::Region, GameItemType::AccountExperience}) {
    for (const auto& item : The<GameItemFacade>()->GetGameItemsByType(type)) goods.push_back(item);
  }
  return goods;
}

TEST_F(IconsTest, AllGoodsHaveTheirPictures) {
  const auto goods = Goods();
  ASSERT_GT(goods.size(), 50u);
  AddCells(goods.size(), "RewardIconBinding");
  for (size_t i = 0; i < goods.size(); ++i) Cells[i]->Find<CellViewModel>()->Content = goods[i];
  const auto isMissing = [](const auto& cell) { return Seen(*cell).empty() || Seen(*cell) == "under_dev"; };
  App->FramesUntil([&] { return std::ranges::none_of(Cells, isMissing); }, 300);
  for (size_t i = 0; i < goods.size(); ++i) {
    EXPECT_FALSE(isMissing(Cells[i])) << goods[i]->Id();
    EXPECT_FALSE(HasWheel(*Cells[i])) << goods[i]->Id();
  }
}

}  // namespace IconsTestWorld
