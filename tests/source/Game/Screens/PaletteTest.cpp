// Screens with the colours and pictures of a league or an event.
#include <gtest/gtest.h>

#include "source/Common/Components/FontFX.h"
#include "source/Common/Components/SetMeshMaterials.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"
#include "source/Game/Screens/UIPaletteAsset.h"
#include "tests/support/TestScene.h"

namespace {

using namespace Quib;
using Engine::Color;
using Texture = Engine::Ref<Engine::Texture>;

struct LeagueCard : ViewModel {
  PropertyBinding<Engine::Ref<UIPaletteAsset>> Palette;
  PropertyBinding<ECharacterRarity> Rarity;
  PropertyBinding<bool> IsOn;
  DESCRIBED(LeagueCard)
};
DESCRIBE(LeagueCard, ViewModel, Palette, Rarity, IsOn);

const Color _red{1, 0, 0, 1}, _green{0, 1, 0, 1}, _magenta{1, 0, 1, 1};

struct PaletteTest : testing::Test, TestScene {
  static Engine::Ref<UIPaletteAsset> PaletteOf(const Color& color) {
    const auto palette = Engine::CreateAsset<UIPaletteAsset>();
    palette->Colors = {color};
    palette->MainImage = Engine::CreateAsset<Engine::Texture>();
    return palette;
  }
  static std::string Card(const std::string& name) {
    const auto item = [&](const std::string& type, const std::string& part, int32_t color = 0) {
      return R"({ "BindingType": ")" + type + R"(", "ColorIndex": )" + std::to_string(color) + ", " + part + " }, ";
    };
    const std::string back = R"("ImageComponent": "#)" + name + R"(Back")",
                      text = R"("TextComponent": "#)" + name + R"(Text")";
    return R"({ "name": ")" + name +
           R"(", "UiRect": {}, "LeagueCard": {}, "UIPaletteBinding": { "_bindingProperty": "Palette",
        "RawImage": "#)" +
           name + R"(Badge", "_clearTexturesWhenNull": true, "Bindings": [)" +
           item("ImageMaterialColor1Property", back) + item("ImageComponentColor", back, 5) +
           item("OutlineColor", text) + item("FontFXHighlightColor", text) +
           item("SetMeshMaterialsColor2Property", R"("SetMeshMaterialsComponent": "#)" + name + R"(Mesh")") +
           R"( {} ] }, "children": [
      { "name": ")" +
           name + R"(Back", "UiRect": {}, "Image": { "Material": "shared.asset" } },
      { "name": ")" +
           name + R"(Mesh", "UiRect": {}, "SetMeshMaterials": { "m_material": "shared.asset" } },
      { "name": ")" +
           name + R"(Badge", "UiRect": {}, "RawImage": {} },
      { "name": ")" +
           name + R"(Text", "UiRect": {}, "Label": { "SharedFontMaterial": "shared.asset" }, "FontFX": {} } ] })";
  }
};

TEST_F(PaletteTest, EachCardHasItsOwnColours) {
  Folder.Write("shared.asset", R"({ "type": "Material" })");
  Load(Card("A") + ", " + Card("B"));
  App->Frame();
  Find<LeagueCard>("A").Palette = PaletteOf(_red);
  Find<LeagueCard>("B").Palette = PaletteOf(_green);
  EXPECT_EQ(Find<Engine::Image>("ABack").Material->Get<Color>("_Color1"), _red);
  EXPECT_EQ(Find<Engine::Image>("BBack").Material->Get<Color>("_Color1"), _green);
  EXPECT_EQ(Find<Engine::Image>("ABack").Color, _magenta);  // the palette has no sixth colour
  EXPECT_EQ(Find<SetMeshMaterials>("AMesh").Material()->Get<Color>("_Color2"), _red);
  EXPECT_EQ(Find<Engine::Label>("AText").SharedFontMaterial->Get<Color>("_OutlineColor"), _red);
  EXPECT_EQ(Find<FontFX>("AText").BevelHighlightColor, _red);
  EXPECT_TRUE(Find<Engine::RawImage>("ABadge").Texture);
  Find<LeagueCard>("A").Palette = nullptr;
  EXPECT_FALSE(Find<Engine::RawImage>("ABadge").IsEnabled());  // hidden instead of a white box
  EXPECT_TRUE(Find<Engine::RawImage>("BBadge").Texture);
}

TEST_F(PaletteTest, EachRarityHasItsMaterial) {
  Folder.Write("rare.asset", R"({ "type": "Material" })");
  Folder.Write("setup.asset",
               R"({ "type": "CharacterRarityMaterialSetup", "_materialsByRarity": [null, "rare.asset"] })");
  Load(R"({ "name": "Card", "UiRect": {}, "LeagueCard": {}, "children": [
    { "name": "Frame", "UiRect": {}, "Image": {}, "CharacterRarityGraphicMaterialBinding": { "_bindingProperty": "Rarity", "_setup": "setup.asset",
      "_disableGraphicWhenNullValue": true } },
    { "name": "Mark", "UiRect": {}, "Image": { "Color": "#00FF00" }, "ToggleGraphicColorBinding": { "_bindingProperty": "IsOn", "ColorToSet": "#FF0000" } } ] })");
  App->Frame();
  auto& card = Find<LeagueCard>("Card");
  const auto& frame = Find<Engine::Image>("Frame");
  for (const auto rarity : {ECharacterRarity::Rare, ECharacterRarity::Legendary, ECharacterRarity::Rare}) {
    card.Rarity = rarity;
    EXPECT_EQ(bool(frame.Material), rarity == ECharacterRarity::Rare);
    EXPECT_EQ(frame.IsEnabled(), rarity == ECharacterRarity::Rare);
  }
  for (const bool isOn : {true, false}) {
    card.IsOn = isOn;
    EXPECT_EQ(Find<Engine::Image>("Mark").Color, isOn ? _red : _green);
  }
}

}  // namespace
