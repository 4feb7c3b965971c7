// How effects change the look of a fighter.
#include <gtest/gtest.h>

#include "engine/render/Renderer.h"
#include "source/Features/BattleView/Effects/MaterialSwapManager.h"
#include "source/Features/BattleView/Feedback/FeedbackEventArgs.h"
#include "tests/support/BattleStage.h"

namespace Quib {

// Half grey is the colour of a fighter without a tint, so a blue part of 0.5 in the looks below
// means untinted.
static constexpr Engine::Color _red{1, 0, 0, 1}, _green{0, 1, 0, 1}, _blue{0, 0, 1, 1}, _neutral{0.5f, 0.5f, 0.5f, 1};

// The three parts differ on purpose: a body, eyes with a shader of their own, and a hand without a
// material. The fighter is declared before Looks, which is built from it.
struct LooksTest : testing::Test, BattleStage {
  Engine::SceneObject& Fighter = Engine::Copy(Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template",
    "children": [
      { "name": "Body", "SpriteRenderer": { "SharedMaterials": [
          { "type": "Material", "Name": "skin", "Shader": { "type": "Shader", "Name": "Fablorn/Characters/Body" } }] } },
      { "name": "Head", "SpriteRenderer": { "SharedMaterials": [
          { "type": "Material", "Name": "Eyes", "Shader": { "type": "Shader", "Name": "Fablorn/Characters/Eyes" } }] } },
      { "name": "Hand", "SpriteRenderer": {} }] })"));
  MaterialSwapManager Looks{Fighter};

  Engine::Material& MaterialOf(const char* part) const {
    return *Fighter.Child(part)->Find<Engine::Renderer>()->SharedMaterials[0];
  }
  std::string ShaderOf(const char* part) const {
    const std::string name = MaterialOf(part).Shader->Name;
    // Keeps what follows the last slash: "Fablorn/Characters/Body" gives "Body". A name without a
    // slash is kept whole, since npos plus one is zero.
    return name.substr(name.rfind('/') + 1);
  }
  // "IceBody, Ice Eyes, blue 0.7, 1.0 opaque"
  std::string Look() const {
    const Engine::Material& skin = MaterialOf("Body");
    // A material may lack these properties until an effect sets them. The values used then are
    // those of an unchanged look: no tint and fully opaque.
    const float blue = skin.Has("_FXColor") ? skin.Get<Engine::Color>("_FXColor").B : 0.5f;
    const float opaque = skin.Has("_CutAmount") ? skin.Get<float>("_CutAmount") : 1;
    return Engine::Format("{0}, {1}, blue {2:0.0}, {3:0.0} opaque", ShaderOf("Body"), ShaderOf("Head"), blue, opaque);
  }
  // The look some seconds later: the fighter fades from one look to the other.
  std::string After(float seconds) const {
    App->Frames(int32_t(std::lround(seconds / 0.02f)));
    return Look();
  }
  void Change(const std::string& effect, Engine::Color color, int32_t count, bool applyToEyes = false) {
    // The count is a change, not a total: 1 adds a source of the effect and -1 takes one away. The
    // fade to the new look takes one second.
    Looks.UpdatePersistentEffect({.EffectColor = color,
                                  .EffectType = effect,
                                  .ChangeCount = count,
                                  .TransitionDuration = 1,
                                  .ApplyToEyes = applyToEyes});
  }
};

TEST_F(LooksTest, AFighterLooksFrozenUntilTheLastSourceEnds) {
  Change("Frozen", _blue, 1, /*applyToEyes=*/true);
  // Halfway from 0.5 to 1 the blue part is about 0.75. The ice shaders are there from the
  // beginning of the fade.
  EXPECT_EQ(After(0.5f), "IceBody, Ice Eyes, blue 0.8, 1.0 opaque");
  Change("Frozen", _blue, 1, true);
  // One source is added and one removed, so one is left and the look must not change.
  Change("Frozen", _blue, -1, true);
  EXPECT_EQ(After(1), "IceBody, Ice Eyes, blue 1.0, 1.0 opaque");
  // The hand had no material but must not stay untinted, so it has been given one.
  EXPECT_EQ(MaterialOf("Hand").Get<Engine::Color>("_FXColor"), _blue);
  Change("Frozen", _blue, -1, true);
  // On the way back the ice shaders stay until the tint has faded, and then the own ones return.
  EXPECT_EQ(After(0.5f), "IceBody, Ice Eyes, blue 0.7, 1.0 opaque");
  EXPECT_EQ(After(1), "Body, Eyes, blue 0.5, 1.0 opaque");
}

TEST_F(LooksTest, TheTintWithTheHighestPriorityIsShown) {
  // The comma runs the frames first, and then the colour is read. 1.1 s outlast the fade of one
  // second.
  const auto color = [&] { return After(1.1f), MaterialOf("Body").Get<Engine::Color>("_FXColor"); };
  Change("AttackDown", _red, 1);
  Change("SpeedDown", _green, 1);
  Change("DamageUp", _blue, 1);
  EXPECT_EQ(color(), _blue);
  // A second one, without a feedback of its own: its tint comes next.
  Looks.UpdatePersistentEffectCount("AttackDown", 1, 1);
  EXPECT_EQ(color(), _blue);
  Change("DamageUp", _blue, -1);
  // With the blue tint gone, red wins over green although SpeedDown was added after the first
  // AttackDown.
  EXPECT_EQ(color(), _red);
  Change("SpeedDown", _green, -1);
  EXPECT_EQ(color(), _red);
  // Takes away both sources of AttackDown at once, the one with a feedback and the one without.
  Looks.UpdatePersistentEffectCount("AttackDown", -2, 1);
  EXPECT_EQ(color(), _neutral);
}

TEST_F(LooksTest, AHiddenFighterIsOpaqueInCloseUps) {
  const std::string hidden = "Body Alpha Cut, Eyes, blue 0.5, 0.4 opaque", own = "Body, Eyes, blue 0.5, 1.0 opaque";
  Change("Hidden", {1, 1, 1, 0.4f}, 1);
  EXPECT_EQ(After(1.1f), hidden);
  // The fighter's own look is shown although the effect still counts as active, so the hidden look
  // can be restored later.
  Looks.ResetDefaultShaders();
  EXPECT_EQ(After(1), own);
  Looks.ChangeMaterialShader(/*applyToEyes=*/true);
  // No frame has passed: the look for a running effect returns at once, without a fade.
  EXPECT_EQ(Look(), hidden);
  Looks.UpdatePersistentEffectCount("Hidden", -1, 0);  // ends without a feedback of its own
  EXPECT_EQ(After(0.1f), own);
}

TEST_F(LooksTest, TheFrozenLookHasPriorityOverTheHiddenOne) {
  Change("Frozen", {0, 0, 1, 0.8f}, 1);
  Change("Hidden", {1, 1, 1, 0.4f}, 1);
  // Shader and opacity both come from Frozen: 0.8 is its alpha, not the 0.4 of Hidden. The eyes
  // keep their shader because the change was made without applyToEyes.
  EXPECT_EQ(After(1.1f), "IceBody, Eyes, blue 0.5, 0.8 opaque");
  Change("Frozen", {0, 0, 1, 0.8f}, -1);
  // Hidden was kept in the background and takes over when Frozen ends.
  EXPECT_EQ(After(1.1f), "Body Alpha Cut, Eyes, blue 0.5, 0.4 opaque");
}

TEST_F(LooksTest, AFlashReturnsToTheTintAndCanBeRestarted) {
  const auto blink = [&] {
    Looks.BlinkColorOnce(
        {.EffectColor = _blue, .EffectType = "HealEffect", .TransitionDuration = 0.2f, .BlinkWaitAmount = 0.4f});
  };
  Change("AttackDown", _red, 1);
  blink();
  // Red has no blue part, so 0.0 shows that the flash went back to the tint and not to the neutral
  // 0.5.
  EXPECT_EQ(After(1.1f), "Body, Eyes, blue 0.0, 1.0 opaque");
  blink();
  EXPECT_EQ(After(0.4f), "Body, Eyes, blue 1.0, 1.0 opaque");
  // Starts again while the flash is still at full blue. It must end at the red tint, not at the
  // blue that was on the fighter at the restart.
  blink();
  EXPECT_EQ(After(0.5f), "Body, Eyes, blue 0.0, 1.0 opaque");
}

TEST_F(LooksTest, OutlinedMaterialsHaveTheirOwnShaders) {
  // The name alone changes, not the shader, and it does so after Looks was created. The name must
  // therefore be read later, when a shader is chosen.
  MaterialOf("Head").Name = "skin_outline";
  for (const auto& [effect, shaders] :
       {std::pair("Frozen", "RetroIceBody RetroIceOutline"), std::pair("Hidden", "Body Alpha Cut RetroOutline"),
        std::pair("RetroHidden", "RetroOutline RetroOutline")}) {
    Looks.ChangeMaterialShader(effect, /*applyToEyes=*/true);
    EXPECT_EQ(ShaderOf("Body") + " " + ShaderOf("Head"), shaders);
  }
}

}  // namespace Quib
