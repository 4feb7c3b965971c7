// The effects of a clip's commands on the stage.
#include <gtest/gtest.h>

#include "engine/render/Renderer.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Animation/CollectionVfxParsedCommand.h"
#include "source/Features/BattleView/Stage/RimLightParsedArguments.h"
#include "source/Features/BattleView/StageMessages.h"
#include "tests/support/BattleStage.h"

namespace Quib {

using enum Battle::EVadovTeam;

// The base class is built before these members, so Place and Fighter can already be used in their
// initializers. AtkRef is at x 1 and DefRef at x 5, which lets the tests tell from a fighter's x
// alone which place it went to.
struct CommandsTest : testing::Test, BattleStage {
  HelperComponent &Middle = Place(EHelper::Attacker), &Opposite = Place(EHelper::Defender),
                  &Left = Place(EHelper::AtkRef, {1, 0, 0}), &Right = Place(EHelper::DefRef, {5, 0, 0});
  SceneActor &Ann = Fighter("ann", Team1), &Bob = Fighter("bob", Team2), &Cid = Fighter("cid", Team2);

  CommandsTest() {
    Place(EHelper::DefenderSetup).Owner().SetPosition({0, 0, 3});
    App->Frames(2);
    View->Objects->SetDefenderHelperCount(2);
    View->SetAttacker("ann");
    View->SetDefenders({"bob", "cid"});
    Engine::Log::Clear();
  }
  static constexpr float _home = 6;  // Ann's place in the row
  void Say(const std::string& command, const Engine::Ref<ISceneObject>& sender = {}) const {
    View->Commands->HandleCommand(command, sender);
  }
  // With zero seconds no frame runs, so a second fighter can be read at the same moment as the
  // first.
  float XAfter(const ISceneObject& object, float seconds) const {
    App->Frames(int32_t(std::lround(seconds / 0.02f)));
    return object.EngineObject().Position().X;
  }
};

// ---- The language

TEST_F(CommandsTest, AnInvalidCommandIsSkipped) {
  for (const char* wrong :
       {"", " ;; ", "flow attacker AtkRef", "follow attacker", "follow attacker AtkRef DefRef", "follow nobody AtkRef",
        "follow attacker nowhere", "collection_vfx stars", "layer attacker x", "sorting_layer x attacker",
        "ambiance Normal 0,5", "fade Circle", "rimlight On"}) {
    Opposite.Owner().SetPosition({0, 0, 0});
    // The command after the invalid one has to work, which shows that the rest of the text is
    // still run. It also mixes case, tabs, a line break and a final separator, all of which the
    // language has to accept.
    Say(std::string(wrong) + ";\n FOLLOW \t ATTACKER  defref ; ");
    EXPECT_NEAR(XAfter(Ann, 0.06f), 5, 0.01f) << wrong;
    // Moves Ann away again, so that reaching 5 in the next pass needs a new move.
    Say("follow attacker AtkRef");
    EXPECT_NEAR(XAfter(Ann, 0.06f), 1, 0.01f) << wrong;
  }
}

// Unlike the commands above, these throw. The exception leaves HandleCommand before the follow
// command behind the semicolon is run, so Ann must not arrive at 5.
TEST_F(CommandsTest, AMissingObjectStopsTheRemainingCommands) {
  for (const char* wrong : {"glide nobody AtkRef DefRef 1", "glide attacker nowhere DefRef 1",
                            "glide attacker AtkRef DefRef soon", "aimreset nobody", "enter Stage9x"}) {
    EXPECT_THROW(Say(std::string(wrong) + "; follow attacker DefRef"), std::exception) << wrong;
    EXPECT_NE(XAfter(Ann, 0.06f), 5) << wrong;
  }
}

TEST_F(CommandsTest, PlacesOnThePlayingCharacterHavePriority) {
  Place(EHelper::Custom, {7, 0, 0});
  View->Objects->AddSceneObject("Vfx", Left.SceneObject());
  const struct {
    Engine::Ref<ISceneObject> Sender;
    // Only the attacker and the first defender get a name of their own. Cid is the second defender
    // and gets the shared name, as do a sender that is no fighter and a missing sender.
    const char* Place;
  } cases[] = {{Ann, "attackerVfx"}, {Bob, "defenderVfx"}, {Cid, "Vfx"}, {Middle.SceneObject(), "Vfx"}, {{}, "Vfx"}};
  for (const auto& c : cases) {
    const CommandCall call(*View, "vfx", {}, c.Sender);
    EXPECT_EQ(call.GetHelperName("Vfx"), c.Place);
    EXPECT_EQ(call.GetHelperName("AtkRef"), "AtkRef");
  }
}

// ---- Moving

TEST_F(CommandsTest, FollowersShareAPlaceOrGetOneEach) {
  Say("follow defender AtkRef");
  EXPECT_NEAR(XAfter(Bob, 0.06f), 1, 0.01f);
  EXPECT_NEAR(XAfter(Cid, 0), 1, 0.01f);
  View->Objects->AddSceneObject("Both", Left.SceneObject());
  // A second object under a known name is added to the first and doesn't replace it. The defenders
  // are then spread over both in order, Bob at 1 and Cid at 5, while a name with a single object
  // gathers them in one spot.
  View->Objects->AddSceneObject("Both", Right.SceneObject());
  Say("follow defender Both");
  EXPECT_NEAR(XAfter(Bob, 0.06f), 1, 0.01f);
  EXPECT_NEAR(XAfter(Cid, 0), 5, 0.01f);
}

TEST_F(CommandsTest, AGlideCanStayAtItsEndAndAccelerate) {
  const struct {
    const char* Words;
    float HalfWay, End;
  } cases[] = {{"", 3, _home},          {" stay", 3, 5},         {" in", 1.1f, _home},
               {" 0.5", 2, _home},      {" 0.5 stay", 2, 3},     {" STAY i", 1.1f, 5},
               {" stay 0.5", 3, _home}, {" 1 stay in", 1.1f, 5}, {" o stay", 4.9f, 5}};
  for (const auto& c : cases) {
    // Undoes the previous case, since one that stays would otherwise leave Ann at the end of the
    // glide.
    Say("aimreset attacker; follow attacker Attacker");
    App->Frames(3);
    Say(std::string("glide attacker AtkRef DefRef 1") + c.Words);
    EXPECT_NEAR(XAfter(Ann, 0.5f), c.HalfWay, 0.2f) << c.Words;
    // This is 1.1 seconds after the start, just past the end of the glide.
    EXPECT_NEAR(XAfter(Ann, 0.6f), c.End, 0.1f) << c.Words;
  }
}

TEST_F(CommandsTest, TheAttackerLeapsToTheTargetAndBack) {
  View->Objects->AddSceneObject("DefenderFront", Right.SceneObject());
  const struct {
    const char* Command;
    // The cases build on each other, as Ann isn't reset between them. A leap without a place goes
    // to DefenderFront, and back leads to x 0, not to her place in the row. Back with a capital
    // isn't taken as the way back, so she goes to the target.
    float X;
  } cases[] = {{"leap AtkRef", 1},     {"leap", 5},     {"leap back", 0}, {"leap Back", 5},
               {"leap back; leap", 5}, {"leap back", 0}};
  for (const auto& c : cases) {
    Say(c.Command);
    EXPECT_NEAR(XAfter(Ann, 0.08f), c.X, 0.01f) << c.Command;
  }
}

// ---- Light and order

TEST_F(CommandsTest, FadeCommandsCoverAndUncoverTheScreen) {
  std::string reported;
  Morvent::MessageRouter::AddListener<FadeCommandMessage>(
      [&](const auto& message) { reported += message.FadeOut ? "out " : message.FadeType + " "; });
  // A plain fade covers the screen with the circle and the next one uncovers it. The choice of top
  // doesn't last: the final plain fade uses the circle again. Eight commands give seven messages,
  // because the unknown word Circle is refused.
  Say("fade; fade; fade top; fade; fade Circle; fade; fade out; fade");
  EXPECT_EQ(reported, "FADE_CIRCLE out FADE_TOP_DOWN out out out FADE_CIRCLE ");
}

TEST_F(CommandsTest, SortingLayersApplyToFightersButNotToStencils) {
  auto& shadow = Engine::SceneObject::Create("Shadow", Ann.Owner()).Add<Engine::SpriteRenderer>();
  shadow.SharedMaterials = {Engine::CreateAsset<Engine::Material>()};
  // The name of the material is what marks a renderer as a stencil. Its order has to stay at 0
  // although it belongs to the same fighter as the body, which gets 4.
  shadow.SharedMaterials[0]->Name = "BodyStencil";
  auto& sign = Middle.Owner().Add<Engine::SpriteRenderer>();
  // The two commands take their arguments in opposite order: sorting_layer has the number first,
  // layer has the object first.
  Say("sorting_layer 4 attacker; sorting_layer 5 AtkRef; layer AtkRef 3");
  EXPECT_EQ(Ann.Owner().Child("Body")->Find<Engine::Renderer>()->SortingOrder, 4);
  EXPECT_EQ(shadow.SortingOrder, 0);
  EXPECT_EQ(sign.SortingOrder, 0);
  EXPECT_EQ(Left.Owner().Layer, 3);
}

TEST(RimLightParsedArgumentsTest, ArgumentsAreReadAndWritten) {
  const struct {
    std::vector<std::string> Words;
    const char* Read;  // "": refused
  } cases[] = {{{}, " On 0 Attacker none none none"},
               {{"off", "0.5", "defender"}, " Off 0.5 Defender none none none"},
               {{"On", "1", "Attacker", "1:0:0.5", "0:-1:0", "2"}, " On 1 Attacker 1:0:0.5 0:-1:0 2"},
               {{"On", "1", "Attacker", "none", "none", "2"}, " On 1 Attacker none none 2"},
               {{"Onn", "1", "Atacker", "1:0"}, " On 1 Camera1 1:1:1 none none"},
               {{"On", "1"}, ""},
               {{"On", "soon", "Attacker"}, ""},
               {{"On", "1", "Attacker", "none", "none", "much"}, ""}};
  for (const auto& c : cases) {
    RimLightParsedArguments light;
    std::string problem;
    const bool isRead = light.TryParseArguments(c.Words, problem);
    // The problem text has to be filled exactly when the arguments are refused.
    EXPECT_EQ(isRead, problem.empty());
    EXPECT_EQ(isRead ? light.Compile() : "", c.Read);
  }
}

TEST(CollectionVfxParsedCommandTest, CommandsAreReadAndWritten) {
  const struct {
    const char* Text;
    const char* Read;
  } cases[] = {{"collection_vfx stars", " stars Character "},
               {"collection_vfx stars FX_loc1 FIXED", " stars FX_loc1 fixed"},
               {"collection_vfx  stars", "  stars "}};
  for (const auto& c : cases) {
    CollectionVfxParsedCommand command;
    EXPECT_TRUE(command.TryParseCommand(c.Text));
    EXPECT_EQ(command.Compile(), c.Read);
  }
  CollectionVfxParsedCommand command{.VfxName = "stars"};
  // A refused command must leave the earlier values in the object untouched.
  EXPECT_FALSE(command.TryParseCommand("collection_vfx"));
  EXPECT_EQ(command.VfxName, "stars");
}

}  // namespace Quib
