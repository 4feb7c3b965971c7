// The light around a fighter.
#include "source/Features/BattleView/Stage/VadovRimLightController.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/render/Renderer.h"
#include "framework/Framework.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {
namespace {

// Each test gets a fresh copy of a template whose Body has two materials: index 0 with the
// character shader, which the light is read from, and index 1 without one.
struct RimLightTest : testing::Test {
  Engine::Application App{{}};
  Engine::Ref<Engine::SceneObject> Fighter;

  void SetUp() override {
    // The framework has to be added before Start, so that the application starts with it in place.
    Morvent::AddFramework();
    App.Start();
    auto model = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "VadovRimLightController": {},
      "children": [{ "name": "Body", "SpriteRenderer": { "SharedMaterials": [
        { "type": "Material", "Shader": { "type": "Shader", "Name": "Fablorn/Characters/Body" } },
        { "type": "Material", "Name": "belt" }] } }] })");
    Fighter = Engine::Copy(model);
  }
  Engine::Material& Material(size_t index = 0) const {
    return *Fighter->Child("Body")->Find<Engine::Renderer>()->Materials()[index];
  }
  // "lit 0.50 red 1.00": how much of the light there is, and of which colour.
  std::string Light() const {
    char text[64];
    // One decimal hides the small differences between frame counts: 0.52 and 0.48 both print as
    // 0.5.
    std::snprintf(text, sizeof text, "%s %.1f red %.1f", Material().Keywords.empty() ? "dark" : "lit",
                  Material().Get<float>("_VadovRimLightLerpValue"),
                  Material().Get<Engine::Color>("_VadovRimLightColor").R);
    return text;
  }
  std::string After(const RimLightParsedArguments& change, float seconds) {
    Fighter->Find<VadovRimLightController>()->Animate(change);
    // Frames are counted as 0.02 s each, so 0.52 s is 26 frames; lround keeps float error from
    // cutting that to 25.
    App.Frames(int32_t(std::lround(seconds / 0.02f)));
    return Light();
  }
};

TEST_F(RimLightTest, TheRimLightFadesToTheRequestedValues) {
  const auto on = EOnOffParameter::On, off = EOnOffParameter::Off;
  EXPECT_EQ(After({.OnOrOff = on, .TransitionTimeInSeconds = 1, .Color = {0, 0, 0, 1}, .SetColor = true}, 0.52f),
            "lit 0.5 red 0.0")
      << "the first colour is set at once";
  // A new change starts from the current light, not from dark: about 0.52 + 0.48 * 0.52 = 0.77
  // after 26 frames, printed as 0.8. The colour now fades as well, from red 0 to about half.
  EXPECT_EQ(After({.OnOrOff = on, .TransitionTimeInSeconds = 1, .Color = {1, 0, 0, 1}, .SetColor = true}, 0.52f),
            "lit 0.8 red 0.5");
  // Without a transition time the light is full after one frame, and without SetColor the red
  // requested before is still reached.
  EXPECT_EQ(After({.OnOrOff = on}, 0.02f), "lit 1.0 red 1.0");
  EXPECT_EQ(After({.OnOrOff = off, .TransitionTimeInSeconds = 1}, 0.52f), "lit 0.5 red 1.0");
  EXPECT_EQ(After({.OnOrOff = off}, 0.04f), "dark 0.0 red 1.0");
  // The second material must get no values at all.
  EXPECT_TRUE(Material(1).Values.Known.empty());

  After({.OnOrOff = on, .TransitionTimeInSeconds = 1, .Color = {0, 0, 0, 1}, .SetColor = true}, 0.52f);
  The<VadovRimLightManager>()->ResetVadovRimLightControllers();
  App.Frame();
  // The fade before the reset had set red to 0, so red 1.0 shows that the reset covers the colour
  // as well as the light.
  EXPECT_EQ(Light(), "dark 0.0 red 1.0");
}

}  // namespace
}  // namespace Quib
