// Texts with a special shape and look.
#include "source/Common/Components/Unused/RichTextEffects.h"

#include <gtest/gtest.h>

#include "tests/support/TestScene.h"

namespace Quib {
namespace {

struct RichTextEffectsTest : testing::Test, TestScene {
  static Engine::Label& Text(const char* object) { return Find<Engine::Label>(object); }
  static std::vector<Engine::Vertex> Letters(const char* object) { return Text(object).Mesh().Quads; }
};

TEST_F(RichTextEffectsTest, LettersFollowTheCurve) {
  Load(R"({ "name": "Canvas", "Canvas": {}, "children": [
      { "name": "Flat", "UiRect": { "SizeDelta": [400, 60] }, "Label": { "Text": "ABC" } },
      { "name": "Off", "UiRect": { "SizeDelta": [400, 60] }, "CurvedRichText": { "Text": "ABC", "_enableVertexWarping": false } },
      { "name": "Bent", "UiRect": { "SizeDelta": [400, 60] }, "CurvedRichText": { "Text": "AAA" } },
      { "name": "Single", "UiRect": { "SizeDelta": [400, 60] }, "CurvedRichText": { "Text": "A" } },
      { "name": "Straight", "UiRect": { "SizeDelta": [400, 60] }, "Label": { "Text": "A" } },
      { "name": "Empty", "UiRect": { "SizeDelta": [400, 60] }, "CurvedRichText": { "Text": "" } } ] })");
  App->Frame();
  const auto flat = Letters("Flat"), off = Letters("Off");
  for (size_t i = 0; i < flat.size(); ++i) EXPECT_EQ(off[i].Position, flat[i].Position);

  const auto single = Letters("Single"), straight = Letters("Straight");
  ASSERT_EQ(single.size(), 4u);
  for (size_t i = 0; i < 4; ++i) {  // the middle of the curve: one unit down, and upright
    EXPECT_NEAR(single[i].Position.X, straight[i].Position.X, 0.1f);
    EXPECT_NEAR(single[i].Position.Y, straight[i].Position.Y - 1, 0.1f);
  }
  const auto bent = Letters("Bent");
  ASSERT_EQ(bent.size(), 12u);
  EXPECT_GT(bent[0].Position.Y, bent[1].Position.Y);          // the first letter leans down to the right,
  EXPECT_LT(bent[8].Position.Y, bent[9].Position.Y);          // the last one up,
  EXPECT_NEAR(bent[0].Position.Y, bent[9].Position.Y, 0.1f);  // as much
  EXPECT_LT(bent[4].Position.Y, std::min(bent[0].Position.Y, bent[9].Position.Y));
  EXPECT_TRUE(Letters("Empty").empty());
}

TEST_F(RichTextEffectsTest, ATextsOwnMaterialOnlyGetsItsKnownValues) {
  Folder.Write("letters.asset", R"({ "type": "Material", "Values": {
      "_OutlineColor": "#1B2250", "_OutlineWidth": 0.1, "_UnderlayColor": "#1B2250" } })");
  Load(R"({ "name": "Canvas", "Canvas": {}, "children": [
      { "name": "Plain", "UiRect": {}, "Label": { "SharedFontMaterial": "letters.asset" } },
      { "name": "Red", "UiRect": {}, "Label": { "SharedFontMaterial": "letters.asset" },
        "RichTextOutlineColor": { "_outlineColor": "#FF0000" } },
      { "name": "Animated", "UiRect": {}, "Label": { "SharedFontMaterial": "letters.asset", "GradientPreset": "gold" },
        "RichTextShaderAnimation": { "_outlineThickness": 0.3, "_bevelWidth": 0.5, "_animGradient": true } } ] })");
  App->Frames(2);
  const Engine::Color red{1, 0, 0, 1};
  EXPECT_EQ(Text("Red").SharedFontMaterial->Get<Engine::Color>("_OutlineColor"), red);
  EXPECT_EQ(Text("Red").SharedFontMaterial->Get<Engine::Color>("_UnderlayColor"), red);
  EXPECT_NE(Text("Plain").SharedFontMaterial->Get<Engine::Color>("_OutlineColor"), red);

  const auto& animated = *Text("Animated").SharedFontMaterial;
  EXPECT_FLOAT_EQ(animated.Get<float>("_OutlineWidth"), 0.3f);
  EXPECT_FALSE(animated.Has("_BevelWidth"));
  EXPECT_EQ(Text("Animated").GradientPreset, "");
}

}  // namespace
}  // namespace Quib
