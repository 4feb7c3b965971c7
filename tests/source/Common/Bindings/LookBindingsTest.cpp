// Colours, materials and shader parameters.
#include <gtest/gtest.h>

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/BgColorSet.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/Bindings/Unused/EvoMaterialInfo.h"
#include "source/Common/Bindings/Unused/IndexedColorBindings.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

// Assigns view model properties and reads the results from graphics, text effects and materials.
// `LoadWith` writes a plain material and a table of colours, then loads a scene whose objects each
// carry a binding to one of the properties. The tests change a property and compare at once,
// without running another frame. Several objects share the material `Plain.asset`, so it also
// matters whether a binding changes the material itself or a copy.
struct LookViewModel : Quib::ViewModel {
  Quib::PropertyBinding<Engine::Color> Tint;
  Quib::PropertyBinding<float> Share;
  Quib::PropertyBinding<bool> IsOn;
  Quib::PropertyBinding<int32_t> Level;
  Quib::PropertyBinding<Quib::BgColorSet> Sky;
  Quib::PropertyBinding<Engine::Ref<Engine::Material>> Skin;
  DESCRIBED(LookViewModel)
};
DESCRIBE(LookViewModel, Quib::ViewModel, Tint, Share, IsOn, Level, Sky, Skin);

const Engine::Color _red{1, 0, 0, 1}, _green{0, 1, 0, 1}, _blue{0, 0, 1, 1};

struct LookBindingsTest : testing::Test, TestScene {
  // The assets are written before the scene is loaded, because its objects refer to them by file
  // name.
  void LoadWith(const std::string& objects) {
    Folder.Write("Plain.asset", R"({ "type": "Material", "Values": { "_TintColor": "#FFFFFF" } })");
    // The first entry has two sources, red and green, the second has one, blue. Each holds black
    // at index 0 and its own colour at index 1, so reading the wrong index shows up as black.
    Folder.Write("Levels.asset", R"({ "type": "IndexedEvoMaterialData", "SourcesList": [ { "Sources": [
      { "ColorPreset": { "Colors": ["#000000", "#FF0000"] } }, { "ColorPreset": { "Colors": ["#000000", "#00FF00"] } } ] },
      { "Sources": [ { "ColorPreset": { "Colors": ["#000000", "#0000FF"] } } ] } ] })");
    Load(R"({ "name": "Screen", "UiRect": {}, "LookViewModel": {}, "children": [ )" + objects + "] }");
    App->Frame();
  }
  static LookViewModel& Screen() { return Find<LookViewModel>("Screen"); }
  static Engine::Color ColorOf(const char* name) { return Find<Engine::Graphic>(name).Color; }
  template <class T>
  static T ValueIn(const Engine::Ref<Engine::Material>& material, const char* name) {
    return material->Get<T>(name);
  }
};

TEST_F(LookBindingsTest, GraphicsAndTextsTakeBoundColours) {
  // The colours of "Part" and "State" have four different channels, so a channel that is
  // overwritten by mistake is noticed.
  LoadWith(R"({ "name": "Whole", "Image": {}, "ColorBinding": { "_bindingProperty": "Tint" } },
    { "name": "Part", "Image": { "Color": [0.1, 0.2, 0.3, 0.4] }, "ColorChannelBinding": { "_bindingProperty": "Share", "_channel": "Green" } },
    { "name": "State", "Image": { "Color": [0.1, 0.2, 0.3, 0.4] }, "ColorByActiveStateBinding": { "_bindingProperty": "IsOn", "_activeColor": "#FF0000", "_deactiveColor": "#0000FF", "_g": false } },
    { "name": "Words", "Label": {}, "ShadowEffect": [ {}, {} ], "OutlineBinding": { "_bindingProperty": "Tint" }, "ShadowBinding": { "_bindingProperty": "Tint" } },
    { "name": "Sky", "Image": { "Material": "Plain.asset" }, "ImageColorSetBinding": { "_bindingProperty": "Sky", "_image": "#Sky", "_bottomColorPropertyName": "_Ground" } })");
  Screen().Tint = _red;
  Screen().Share = 0.5f;
  EXPECT_EQ(ColorOf("Whole"), _red);
  // Only green follows the bound value; the other three channels stay as the scene set them.
  EXPECT_EQ(ColorOf("Part"), (Engine::Color{0.1f, 0.5f, 0.3f, 0.4f}));
  // `IsOn` has not been assigned yet, and the inactive colour is already applied. Green keeps the
  // 0.2 of the image, while alpha is taken over from the bound colour.
  EXPECT_EQ(ColorOf("State"), (Engine::Color{0, 0.2f, 1, 1}));
  Screen().IsOn = true;
  EXPECT_EQ(ColorOf("State"), (Engine::Color{1, 0.2f, 0, 1}));
  EXPECT_EQ(ValueIn<Engine::Color>(Find<Engine::Label>("Words").SharedFontMaterial, "_OutlineColor"), _red);
  // The object has two shadows, and one binding has to colour both.
  for (auto* shadow : Object("Words").FindAll<Engine::ShadowEffect>()) EXPECT_EQ(shadow->Color, _red);
  Screen().Sky = Quib::BgColorSet{_red, _green, _blue};
  // `_Color2` is the name used when the scene gives none, whereas `_Ground` is the name set in the
  // scene for the bottom colour.
  EXPECT_EQ(ValueIn<Engine::Color>(Find<Engine::Image>("Sky").Material, "_Color2"), _green);
  EXPECT_EQ(ValueIn<Engine::Color>(Find<Engine::Image>("Sky").Material, "_Ground"), _blue);
  EXPECT_EQ(Problems(), "");
}

TEST_F(LookBindingsTest, ColoursCanComeFromATable) {
  LoadWith(
      R"({ "name": "Badge", "Image": {}, "ImageColorBinding": { "_bindingProperty": "Level", "ColorIndex": 1, "IndexedSource": "Levels.asset" } },
    { "name": "Beyond", "Image": {}, "ImageColorBinding": { "_bindingProperty": "Level", "ColorIndex": 2, "IndexedSource": "Levels.asset" } },
    { "name": "Gem", "MeshRenderer": { "SharedMaterials": ["Plain.asset"] }, "IndexedSetRendererEmissionColorBinding": { "_bindingProperty": "Level", "ColorIndex": 1, "IndexedSource": "Levels.asset" } },
    { "name": "Stone", "MeshRenderer": { "SharedMaterials": ["Plain.asset"] }, "MaterialColorBinding": { "_bindingProperty": "Level", "ColorIndex": 1, "IndexedSource": "Levels.asset" } })");
  const auto stone = [] {
    return ValueIn<Engine::Color>(Find<Engine::MeshRenderer>("Stone").SharedMaterials[0], "_TintColor");
  };
  // Levels count from 1 and are limited to the sources of the first entry: 0 gives the first
  // source like 1, and 3 gives the second like 2.
  for (const auto& [level, color] : {std::pair(0, _red), {1, _red}, {2, _green}, {3, _green}}) {
    Screen().Level = level;
    EXPECT_EQ(ColorOf("Badge"), color) << level;
    EXPECT_EQ(stone(), color) << level;
  }
  // Its colour index of 2 is past the two colours of a preset.
  EXPECT_EQ(ColorOf("Beyond"), Engine::Color());
  // The loop ended with level 3, so the second source applies here too.
  EXPECT_EQ(ValueIn<Engine::Color>(Find<Engine::MeshRenderer>("Gem").SharedMaterials[0], "_Emission"), _green);
  // The cast to a reference throws if the asset was loaded as another type, so the test cannot go
  // on with a wrong table.
  const auto& table =
      dynamic_cast<Quib::IndexedEvoMaterialData&>(*Find<Quib::ImageColorBinding>("Badge").IndexedSource);
  // With two numbers, the first selects the entry and the second the source in it, both counted
  // from 0. A source below the range becomes the first one, but a source past the end gives
  // nothing.
  EXPECT_EQ(table.GetData(Quib::Indexed2DValue{1, -3})->ColorPreset->Colors[1], _blue);
  EXPECT_EQ(table.GetData(Quib::Indexed2DValue{1, 1}), nullptr);
  EXPECT_EQ(table.GetData(2.0f), nullptr);
}

TEST_F(LookBindingsTest, MaterialsAndTheirShaderValuesCanBeBound) {
  LoadWith(
      R"({ "name": "Masked", "Image": { "Material": "Plain.asset" }, "MaterialMaskBinding": { "_bindingProperty": "Skin" } },
    { "name": "Chosen", "Image": {}, "IndexBasedImageMaterialBinding": { "_bindingProperty": "Level", "_sources": [null, "Plain.asset"] } },
    { "name": "Mesh", "MeshRenderer": { "SharedMaterials": ["Plain.asset"] }, "IndexBasedMeshMaterialBinding": { "_bindingProperty": "Level", "_materials": ["Plain.asset", null] } },
    { "name": "Own", "DependentShaderParameterBinding": { "_bindingProperty": "Level", "_shaderProperty": "_Rank" },
      "Image": { "Material": "Plain.asset" },
      "ShaderParameterBinding": { "_bindingProperty": "Share", "_shaderProperty": "_Shine", "_graphic": "#Own", "_mustDuplicateMaterial": true } })");
  // Kept from before the first change, to compare with the material that comes back and to see at
  // the end that the shared one is untouched.
  const Engine::Ref<Engine::Material> plain = Find<Engine::Image>("Masked").Material;
  const auto skin = Engine::CreateAsset<Engine::Material>();
  Screen().Skin = skin;
  EXPECT_EQ(Find<Engine::Image>("Masked").Material, skin);
  // Null does not clear the image but brings back the material it had before.
  Screen().Skin = nullptr;
  EXPECT_EQ(Find<Engine::Image>("Masked").Material, plain);

  // At the start the image has no material and the mesh has one. The two lists of materials are in
  // opposite order, so level 1 has to reverse both.
  EXPECT_FALSE(Find<Engine::Image>("Chosen").Material);
  EXPECT_TRUE(Find<Engine::MeshRenderer>("Mesh").SharedMaterials[0]);
  // Level 1 selects the second material. 7 and -1 are outside both lists and must leave that
  // choice in place.
  for (int32_t level : {1, 7, -1}) Screen().Level = level;
  EXPECT_EQ(Find<Engine::Image>("Chosen").Material, plain);
  EXPECT_FALSE(Find<Engine::MeshRenderer>("Mesh").SharedMaterials[0]);

  Screen().Share = 0.5f;
  // Read only after `Share` is assigned, because the binding is told to duplicate the material and
  // the image may hold another one from then on.
  const Engine::Ref<Engine::Material> own = Find<Engine::Image>("Own").Material;
  EXPECT_EQ(ValueIn<float>(own, "_Shine"), 0.5f);
  // The rank arrives in the image's own material too. It is the last level assigned, since a
  // shader value has no list that limits it.
  EXPECT_EQ(ValueIn<int32_t>(own, "_Rank"), -1);
  // `_Shine` went into the copy, so other objects with the same material do not change.
  EXPECT_FALSE(plain->Has("_Shine"));
}

}  // namespace
