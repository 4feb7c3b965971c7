// The building blocks of the interface's animations: curves and small bindings.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/Unused/PennerAnimation.h"
#include "tests/support/TestScene.h"

namespace Quib {

struct MotionScreen : ViewModel {
  PropertyBinding<bool> IsMoving;
  PropertyBinding<int32_t> Points;
  PropertyBinding<Engine::Ref<Engine::Object>> Picture;
  DESCRIBED(MotionScreen)
};
DESCRIBE(MotionScreen, ViewModel, IsMoving, Points, Picture);

namespace {

using P = PennerAnimation;

TEST(PennerAnimationTest, EachCurveLeadsFromTheStartToTheEnd) {
  struct Case {
    const char* Name;
    P::Equation* Ease;
    float Quarter, ThreeQuarters;  // of the way from 0 to 100, by hand
  };
  for (const auto& [name, ease, quarter, threeQuarters] :
       std::vector<Case>{{"Linear", P::Linear, 25, 75},
                         {"QuadEaseOut", P::QuadEaseOut, 43.75f, 93.75f},
                         {"QuadEaseIn", P::QuadEaseIn, 6.25f, 56.25f},
                         {"QuadEaseInOut", P::QuadEaseInOut, 12.5f, 87.5f},
                         {"QuadEaseOutIn", P::QuadEaseOutIn, 37.5f, 62.5f},
                         {"ExpoEaseOut", P::ExpoEaseOut, 82.3223f, 99.4476f},
                         {"ExpoEaseIn", P::ExpoEaseIn, 0.5524f, 17.6777f},
                         {"ExpoEaseInOut", P::ExpoEaseInOut, 1.5625f, 98.4375f},
                         {"ExpoEaseOutIn", P::ExpoEaseOutIn, 48.4375f, 51.5625f},
                         {"CubicEaseOut", P::CubicEaseOut, 57.8125f, 98.4375f},
                         {"CubicEaseIn", P::CubicEaseIn, 1.5625f, 42.1875f},
                         {"CubicEaseInOut", P::CubicEaseInOut, 6.25f, 93.75f},
                         {"CubicEaseOutIn", P::CubicEaseOutIn, 43.75f, 56.25f},
                         {"QuartEaseOut", P::QuartEaseOut, 68.3594f, 99.6094f},
                         {"QuartEaseIn", P::QuartEaseIn, 0.3906f, 31.6406f},
                         {"QuartEaseInOut", P::QuartEaseInOut, 3.125f, 96.875f},
                         {"QuartEaseOutIn", P::QuartEaseOutIn, 46.875f, 53.125f},
                         {"QuintEaseOut", P::QuintEaseOut, 76.2695f, 99.9023f},
                         {"QuintEaseIn", P::QuintEaseIn, 0.0977f, 23.7305f},
                         {"QuintEaseInOut", P::QuintEaseInOut, 1.5625f, 98.4375f},
                         {"QuintEaseOutIn", P::QuintEaseOutIn, 48.4375f, 51.5625f},
                         {"CircEaseOut", P::CircEaseOut, 66.1438f, 96.8246f},
                         {"CircEaseIn", P::CircEaseIn, 3.1754f, 33.8562f},
                         {"CircEaseInOut", P::CircEaseInOut, 6.6987f, 93.3013f},
                         {"CircEaseOutIn", P::CircEaseOutIn, 43.3013f, 56.6987f},
                         {"SineEaseOut", P::SineEaseOut, 38.2683f, 92.388f},
                         {"SineEaseIn", P::SineEaseIn, 7.612f, 61.7317f},
                         {"SineEaseInOut", P::SineEaseInOut, 35.3553f, 64.6447f},
                         {"SineEaseOutIn", P::SineEaseOutIn, 35.3553f, 64.6447f},
                         {"ElasticEaseOut", P::ElasticEaseOut, 91.1612f, 100.5524f},
                         {"ElasticEaseIn", P::ElasticEaseIn, -0.5524f, 8.8388f},
                         {"ElasticEaseInOut", P::ElasticEaseInOut, 1.1969f, 98.8031f},
                         {"ElasticEaseOutIn", P::ElasticEaseOutIn, 50.7813f, 49.2188f},
                         {"BounceEaseOut", P::BounceEaseOut, 47.2656f, 97.2656f},
                         {"BounceEaseIn", P::BounceEaseIn, 2.7344f, 52.7344f},
                         {"BounceEaseInOut", P::BounceEaseInOut, 11.7188f, 88.2813f},
                         {"BounceEaseOutIn", P::BounceEaseOutIn, 38.2813f, 61.7188f},
                         {"BackEaseOut", P::BackEaseOut, 81.741f, 106.4137f},
                         {"BackEaseIn", P::BackEaseIn, -6.4137f, 18.259f},
                         {"BackEaseInOut", P::BackEaseInOut, -9.9682f, 109.9682f},
                         {"BackEaseOutIn", P::BackEaseOutIn, 54.3849f, 45.6151f}}) {
    SCOPED_TRACE(name);
    EXPECT_NEAR(ease(0, 10, 100, 2), 10, 0.1f);
    EXPECT_NEAR(ease(0.5f, 10, 100, 2), 10 + quarter, 0.001f);
    EXPECT_NEAR(ease(1.5f, 10, 100, 2), 10 + threeQuarters, 0.001f);
    EXPECT_NEAR(ease(2, 10, 100, 2), 110, 0.0001f);
  }
}

struct MotionTest : testing::Test, TestScene {
  void LoadWith(const std::string& objects) {
    Load(R"({ "name": "Screen", "UiRect": { "SizeDelta": [800, 400] }, "MotionScreen": {}, "children": [)" + objects +
         "] }");
    App->Frame();
  }
  static MotionScreen& Screen() { return Find<MotionScreen>("Screen"); }
  static Engine::Vector2 Place(const char* name) { return Find<Engine::UiRect>(name).AnchoredPosition; }
};

TEST_F(MotionTest, ATextRisesGlidesToItsGoalAndFades) {
  LoadWith(R"({ "name": "Goal", "UiRect": { "AnchoredPosition": [300, 100] } },
    { "name": "Points", "UiRect": { "AnchoredPosition": [10, 20] }, "Label": { "Color": "#FF000000" },
      "AnchoredTransition": { "_bindingProperty": "IsMoving", "m_hoverSpeed": 50, "m_hoverTime": 0.4,
        "m_transitionTime": 0.4, "m_decoloringTime": 0.4, "targetTransform": "#Goal" } })");
  const auto alpha = [] { return Find<Engine::Label>("Points").Color.A; };
  Screen().IsMoving = false;
  App->Frames(5);
  EXPECT_EQ(Place("Points"), Engine::Vector2(10, 20));
  EXPECT_EQ(alpha(), 0);
  Screen().IsMoving = true;
  App->Frames(10);
  Screen().IsMoving = true;  // starts the movement again from its beginning
  EXPECT_EQ(alpha(), 1);
  App->Frames(19);
  EXPECT_NEAR(Place("Points").Y, 40, 1.1f);
  App->Frames(22);
  EXPECT_EQ(Place("Points"), Engine::Vector2(300, 100));
  App->Frames(10);
  EXPECT_NEAR(alpha(), 0.5f, 0.11f);
  App->Frames(15);
  EXPECT_EQ(alpha(), 0);
  EXPECT_EQ(Place("Points"), Engine::Vector2(10, 20));
}

TEST_F(MotionTest, ATextIsPlacedAtTheEndOfItsBar) {
  LoadWith(R"({ "name": "Bar", "UiRect": { "SizeDelta": [200, 30] }, "Image": { "FillAmount": 0.25 } },
    { "name": "Points", "UiRect": {}, "Label": {},
      "AnchoredTextBinding": { "_bindingProperty": "Points", "fillImage": "#Bar", "offset": [3, 4] } },
    { "name": "Free", "UiRect": {}, "Label": {}, "AnchoredTextBinding": { "_bindingProperty": "Points" } })");
  Screen().Points = 7;
  EXPECT_EQ(Place("Points"), Engine::Vector2(53, 34));
  EXPECT_EQ(Find<Engine::Label>("Points").Text, "7");
  EXPECT_EQ(Place("Free"), Engine::Vector2());
}

TEST_F(MotionTest, ATriggerFiresWhenTheValueBecomesTrue) {
  LoadWith(R"({ "name": "Door", "AnimationBinding": { "_bindingProperty": "IsMoving" },
    "Animator": { "Controller": { "type": "AnimatorController", "Parameters": { "Play": "trigger" }, "Layers": [
      { "Name": "Base", "States": { "off": { "Next": [{ "To": "on", "If": ["Play"] }] }, "on": {} } }] } } })");
  const auto isOn = [] { return Find<Engine::Animator>("Door").State().IsNamed("on"); };
  Screen().IsMoving = false;
  App->Frames(2);
  EXPECT_FALSE(isOn());
  Screen().IsMoving = true;
  App->Frames(2);
  EXPECT_TRUE(isOn());
}

TEST_F(MotionTest, OnlySpritesAreShown) {
  LoadWith(R"({ "name": "Picture", "UiRect": {}, "Image": {}, "SpriteBinding": { "_bindingProperty": "Picture" } })");
  const auto& image = Find<Engine::Image>("Picture");
  const auto sprite = Engine::MakeOwned<Engine::Sprite>();
  const auto texture = Engine::MakeOwned<Engine::Texture>();
  Screen().Picture = Engine::Ref<Engine::Object>(*sprite);
  EXPECT_EQ(image.Sprite.Get(), &*sprite);
  Screen().Picture = Engine::Ref<Engine::Object>(*texture);
  EXPECT_FALSE(image.Sprite);
}

}  // namespace
}  // namespace Quib
