// The looks of characters for their evolution and rank: pictures, meshes and colours from authored tables.
#include <gtest/gtest.h>

#include "engine/assets/Resources.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/Bindings/Unused/EvoMeshInfo.h"
#include "source/Common/Components/FontFX.h"
#include "source/Common/Components/MeshImage.h"
#include "source/Common/Components/SetMeshMaterials.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

using Quib::Indexed2DValue;

constexpr const char* _meshes = R"({ "type": "IndexedEvoMeshDataSource", "EvoMeshData": [ { "Meshes": [] },
  { "Meshes": [ { "Name": "a", "VertexCount": 3 }, { "Name": "b", "VertexCount": 3 }, { "Name": "c", "VertexCount": 3 } ] } ] })";

struct PortraitViewModel : Quib::ViewModel {
  Quib::PropertyBinding<Engine::Any> Level;
  Quib::PropertyBinding<Quib::Battle::CharacterStarsData> Stars;
  DESCRIBED(PortraitViewModel)
};
DESCRIBE(PortraitViewModel, Quib::ViewModel, Level, Stars);

struct IndexedVisualBindingsTest : testing::Test, TestScene {
  // Two lists, of four looks and of one; look n of the first list has the level colour [n/10, 0, 0].
  void LoadWith(const std::string& objects) {
    std::string looks;
    for (const char* n : {"0", "1", "2", "3"}) {
      looks +=
          (looks.empty() ? "" : ", ") + (R"({ "_overrideTexture": { "type": "Texture", "Name": "own )" +
                                         std::string(n) + R"(" }, "Material": { "type": "Material", "Name": "mesh )" +
                                         n + R"(" }, "LevelMaterial": { "type": "Material", "Name": "card )" + n +
                                         R"(" }, "ColorPreset": { "LevelColor": [0.)" + n +
                                         R"(, 0, 0, 1], "Colors": ["#000000", [0.)" + n + ", 1, 0, 1]] } }");
    }
    Folder.Write("Looks.asset", R"({ "type": "IndexedEvoMaterialData", "SourcesList": [ { "Sources": [)" + looks +
                                    R"(] }, { "Sources": [ { "Material": { "type": "Material", "Name": "gold" },
      "ColorPreset": { "Texture": { "type": "Texture", "Name": "preset" } } } ] } ] })");
    Folder.Write("Meshes.asset", _meshes);
    Load(R"({ "name": "Card", "PortraitViewModel": {}, "children": [ )" + objects + "] }");
    App->Frame();
  }
  static PortraitViewModel& Card() { return Find<PortraitViewModel>("Card"); }
  template <class T>
  static std::string NameOf(const Engine::Ref<T>& asset) {
    return asset ? asset->Name : "";
  }
};

TEST_F(IndexedVisualBindingsTest, NumbersCountFromOneForTextsAndFromZeroForImages) {
  LoadWith(
      R"({ "name": "Frame", "Image": {}, "IndexedSetImageBinding": { "_bindingProperty": "Level", "IndexedSource": "Looks.asset" } },
    { "name": "Rank", "Label": {}, "IndexedSetTextColorBinding": { "_bindingProperty": "Level", "ColorIndex": 1, "IndexedSource": "Looks.asset" } })");
  auto& frame = Find<Engine::Image>("Frame");
  auto& rank = Find<Engine::Label>("Rank");
  struct Case {
    Engine::Any Level;
    float FrameLook, RankLook;  // below 0: none
  };
  for (const auto& [level, frameLook, rankLook] :
       std::vector<Case>{{0, 0, 0}, {1, 1, 0}, {4, -1, 3}, {5, -1, -1}, {Indexed2DValue{0, 2}, 2, 2}, {2.0f, 0, -1}}) {
    frame.Color = rank.Color = {};
    Card().Level = level;
    EXPECT_EQ(frame.Color, frameLook < 0 ? Engine::Color() : (Engine::Color{frameLook / 10, 0, 0, 1}))
        << level.ToText();
    EXPECT_EQ(rank.Color, rankLook < 0 ? Engine::Color() : (Engine::Color{rankLook / 10, 1, 0, 1})) << level.ToText();
  }
  EXPECT_EQ(NameOf(frame.Material), "card 0");
  EXPECT_EQ(Problems(), "");
}

TEST_F(IndexedVisualBindingsTest, AMeshUsesOnlyTheFlaggedSettings) {
  const std::string binding =
      R"("IndexedSetMeshMaterialBinding": { "_bindingProperty": "Level", "IndexedSource": "Looks.asset", "IndexedMeshSource": "Meshes.asset", "MeshId": 1)";
  LoadWith(R"({ "name": "Whole", "SetMeshMaterials": {}, )" + binding + R"( } },
    { "name": "Dyed", "MeshImage": {}, )" +
           binding + R"(, "Flags": 2, "IgnoreFirstElement": true, "ForceFirstElementToZero": true } })");
  auto& whole = Find<Quib::SetMeshMaterials>("Whole");
  auto& dyed = Find<Quib::MeshImage>("Dyed");
  EXPECT_TRUE(whole.Initialize(true));  // an unset value is the first look
  EXPECT_EQ(NameOf(whole.Material()) + NameOf(whole.Texture()), "mesh 0own 0");
  EXPECT_EQ(NameOf(dyed.Material()) + NameOf(dyed.Texture()), "mesh 1");
  Card().Level = Indexed2DValue{1, 0};
  EXPECT_EQ(NameOf(whole.Material()) + NameOf(whole.Texture()), "goldpreset");
  EXPECT_EQ(NameOf(dyed.Material()), "mesh 1");
  Card().Level = 9;
  EXPECT_EQ(NameOf(whole.Material()), "gold");
  EXPECT_EQ(Problems(), "");
}

TEST_F(IndexedVisualBindingsTest, MeshIndicesWrapAround) {
  LoadWith("");
  const auto table = Engine::Resources::Read<Quib::IndexedEvoMeshDataSource>(_meshes);
  for (const auto& [place, name] : std::vector<std::pair<Indexed2DValue, const char*>>{{{1, -4}, "a"},
                                                                                       {{1, 0}, "a"},
                                                                                       {{1, 1}, "a"},
                                                                                       {{1, 3}, "c"},
                                                                                       {{1, 4}, "a"},
                                                                                       {{1, 5}, "b"},
                                                                                       {{0, 1}, ""},
                                                                                       {{2, 1}, ""}}) {
    EXPECT_EQ(NameOf(table->GetData(place)), name) << place.X << ", " << place.Y;
  }
  EXPECT_FALSE(table->GetData(1));
  EXPECT_THROW(table->GetData(Indexed2DValue{-1, 1}), Engine::OutOfRangeError);
}

TEST_F(IndexedVisualBindingsTest, LettersTakeFourColoursOrNone) {
  LoadWith(
      R"({ "name": "Title", "Label": {}, "FontFX": {}, "IndexedSetFontFxColorBinding": { "_bindingProperty": "Level", "GradientStartIndex": 1, "GradientEndIndex": 1, "IndexedSource": "Looks.asset" } },
    { "name": "Broken", "Label": {}, "FontFX": {}, "IndexedSetFontFxColorBinding": { "_bindingProperty": "Level", "BevelHighlightIndex": 2, "IndexedSource": "Looks.asset" } })");
  Card().Level = 3;
  const auto& title = Find<Quib::FontFX>("Title");
  EXPECT_EQ(title.BevelHighlightColor, (Engine::Color{0, 0, 0, 1}));
  EXPECT_EQ(title.GradientStartColor, (Engine::Color{0.2f, 1, 0, 1}));
  EXPECT_EQ(title.GradientEndColor, (Engine::Color{0.2f, 1, 0, 1}));
  EXPECT_EQ(Find<Quib::FontFX>("Broken").GradientStartColor, Engine::Color());
}

TEST_F(IndexedVisualBindingsTest, AMeshChangesAllItsMaterials) {
  Folder.Write("Gold.asset", R"({ "type": "Material" })");
  LoadWith(
      R"({ "name": "Model", "MeshRenderer": { "SharedMaterials": ["Gold.asset"] }, "IndexBasedMeshMaterialsBinding": { "_bindingProperty": "Level",
      "_materials": [ { "materials": ["Gold.asset", "Gold.asset"] }, { "materials": [] } ] } })");
  Problems();  // ignores the error message about the property, which isn't a number yet
  auto& model = Find<Engine::MeshRenderer>("Model");
  const Engine::Ref<Engine::Material> gold = model.SharedMaterials[0];
  EXPECT_NE(model.Materials()[0], gold);
  Card().Level = 0;
  ASSERT_EQ(model.SharedMaterials.size(), 2);
  EXPECT_EQ(model.SharedMaterials[1], gold);
  EXPECT_NE(model.Materials()[1], gold);  // code that changes the materials still gets copies
  for (int32_t none : {2, -1}) Card().Level = none;
  EXPECT_EQ(model.SharedMaterials.size(), 2);
  Card().Level = 1;
  EXPECT_TRUE(model.SharedMaterials.empty());
  EXPECT_THROW(Card().Level = 1.5f, Engine::InvalidCastError);
}

TEST_F(IndexedVisualBindingsTest, APortraitReceivesItsStars) {
  LoadWith(
      R"({ "name": "Disc", "SetMeshMaterials": { "m_Color": [1, 0.5, 1, 0.25] }, "TazoStarIndexedMeshColorBinding": { "_bindingProperty": "Stars", "_meshMaterials": "#Disc", "_meshImage": "#Picture" } },
    { "name": "Picture", "MeshImage": {}, "TazoStarIndexedMeshColorBinding": { "_bindingProperty": "Stars", "_meshImage": "#Picture" } })");
  const auto& disc = Find<Quib::SetMeshMaterials>("Disc");
  EXPECT_EQ(disc.Color(), (Engine::Color{0, 0.5f, 0, 0.25f}));
  Card().Stars = Quib::Battle::CharacterStarsData{3, 2, 1, 4};
  EXPECT_FLOAT_EQ(disc.Color().R, 0.32f);
  EXPECT_FLOAT_EQ(disc.Color().B, 0.14f);
  EXPECT_EQ(disc.Color().G, 0.5f);
  EXPECT_FLOAT_EQ(Find<Quib::MeshImage>("Picture").Color.B, 0.14f);
  EXPECT_EQ(Problems(), "");
}

}  // namespace
