// The template with which screens show an alliance's flag.
#include "engine/animation/Clip.h"
#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "source/Common/Components/MeshImage.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/Bindings/AllianceFlagBindings.h"
#include "tests/support/StartedGame.h"

namespace {

using Ids = Quib::AllianceFlagSourceAndPaletteAssetIds;

struct FlaggedRow : Quib::ViewModel {
  Quib::PropertyBinding<Ids> AllianceFlag;
  DESCRIBED(FlaggedRow)
};
DESCRIBE(FlaggedRow, Quib::ViewModel, AllianceFlag);

struct FlagsTest : Quib::StartedGame {
  Engine::Ref<Engine::SceneObject> Page;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Page = Engine::SceneObject::Create("Page");
    Page->Add<Engine::Canvas>().SortingOrder = 3;
  }
  Engine::SceneObject& Add(const Ids& ids, float x) {
    auto& row = Engine::SceneObject::Create("Row", *Page);
    auto& rect = row.Require<Engine::UiRect>();
    rect.AnchoredPosition = {x, 0};
    row.Add<FlaggedRow>().AllianceFlag = ids;
    const auto flag = Engine::Resources::LoadEach<Engine::SceneObject>("flag");
    auto& copy = Engine::Copy(Engine::Ref(flag.front()), row);
    copy.SetLocalScale({2, 2, 2});
    return row;
  }
  // Returns the flag's emblem and the colour of its cloth.
  std::string Seen(Engine::SceneObject& row) {
    App->Frames(3);
    EXPECT_TRUE(App->FramesUntil([&] { return !row.FindBelow<Engine::ClipPlayer>(); }));  // has finished loading
    const auto emblem = row.FindBelow<Quib::MeshImage>();
    const bool hasEmblem = emblem->IsEnabled() && emblem->Texture();
    return (hasEmblem ? emblem->Texture()->Name : "none") + " on " +
           Engine::ColorText(row.FindBelow<Engine::Image>()->Color);
  }
};

TEST_F(FlagsTest, TheLastRequestedFlagIsShown) {
  auto& row = Add({"flag_owl", "palette_red"}, -200);
  Add({"flag_lion", "palette_blue"}, -60);  // only to be seen in the saved picture
  Add({"flag_anchor", "palette_gold"}, 80);
  EXPECT_EQ(Seen(row), "flag_source.owl on F2453A");
  auto& flag = row.Find<FlaggedRow>()->AllianceFlag;
  flag = Ids{"flag_star", "palette_blue"};
  flag = Ids{"flag_bolt", "palette_green"};
  EXPECT_EQ(Seen(row), "flag_source.bolt on 3FA65A");
  flag = Ids{"flag_of_nobody", "palette_violet"};
  EXPECT_EQ(Seen(row), "none on 8C55E0");
}

}  // namespace
