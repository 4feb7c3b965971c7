// Skills on the stage: their clips, what waits for them, and how fighters react.
#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Animation/QuibAnimationView.h"
#include "source/Features/BattleView/Animation/ReactionManager.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/StageMessages.h"
#include "tests/source/Features/BattleView/Animation/ClipStage.h"
#include "tests/support/TestBattle.h"

namespace Quib {

using enum Battle::EVadovTeam;

// Clips are played on real fighters and the tests measure how long the view stays busy. The two
// places and the two frames let the fighters settle before a test starts.
struct SkillsTest : testing::Test, ClipStage {
  SceneActor &Ann = Fighter("ann", Team1), &Bob = Fighter("bob", Team2), &Cid = Fighter("cid", Team2);

  SkillsTest() {
    Place(EHelper::Attacker);
    Place(EHelper::Defender);
    App->Frames(2);
  }
  // The last argument decides whether the view stays busy for this clip. A clip that isn't awaited
  // still plays and still takes the place of the fighter's earlier one.
  void Play(const SceneActor& fighter, float seconds, bool needToWait) const {
    View->Clips->PlaySceneObjectAnimation(*fighter.GetSceneComponentOfType<AnimationComponent>(), {Clip(seconds)},
                                          /*useBlend=*/false, needToWait);
  }
};

TEST_F(SkillsTest, TheViewIsBusyUntilAllAwaitedClipsEnd) {
  Play(Ann, 1, /*needToWait=*/false);
  EXPECT_FALSE(View->Busy.IsBusy());
  Play(Ann, 0.5f, true);
  Play(Bob, 1, true);
  // The waits run side by side and aren't added: 0.5 and 1 second give 1.
  EXPECT_NEAR(SecondsUntilIdle(), 1, 0.1f);
  Play(Ann, 2, true);
  Play(Ann, 0.3f, true);  // replaces the longer clip of the same fighter
  EXPECT_NEAR(SecondsUntilIdle(), 0.3f, 0.1f);
  Play(Ann, 2, true);
  Play(Ann, 2, false);
  // The second clip replaces the awaited one and so ends its wait, although it isn't awaited
  // itself.
  EXPECT_NEAR(SecondsUntilIdle(), 0, 0.1f);
}

TEST_F(SkillsTest, HiddenOrDestroyedFightersAreNotAwaited) {
  Ann.Owner().SetActive(false);
  Play(Ann, 1, true);
  EXPECT_NEAR(SecondsUntilIdle(), 0, 0.1f);
  Play(Bob, 1, true);
  Play(Cid, 1, true);
  // Both clips are 0.1 seconds into their second here, so this covers fighters that vanish while
  // they are awaited. Ann above was hidden before her clip began.
  App->Frames(5);
  Bob.Owner().SetActive(false);
  Engine::DestroyNow(Cid.Owner());
  EXPECT_NEAR(SecondsUntilIdle(), 0, 0.1f);
}

TEST_F(SkillsTest, ASkillsNextClipWaitsForAnimationsOfTheFirst) {
  View->Clips->PlaySceneMaestroAnimation({Clip(0.2f), Clip(0.3f, "follow bob Attacker")});
  Play(Ann, 0.6f, true);
  // After 29 frames, 0.58 seconds have passed. The first clip ended at 0.2, but Ann's runs until
  // 0.6, so the second clip must not have sent its follow command yet. What remains is the end of
  // Ann's clip and the 0.3 seconds of the second.
  App->Frames(29);
  const auto place = View->Objects->GetHelper(EHelper::Attacker);
  EXPECT_TRUE(place->Followers().empty());
  EXPECT_NEAR(SecondsUntilIdle(), 0.4f, 0.1f);
  EXPECT_EQ(place->Followers().size(), 1u);

  View->Clips->PlaySceneMaestroAnimation({Clip(9), Clip(0.3f)});
  Play(Ann, 9, true);
  // Ends the running clip and the wait for Ann together; otherwise either of them would hold the
  // view for 9 seconds. The next clip of the skill is still played.
  View->Clips->ForceEndClip();
  EXPECT_NEAR(SecondsUntilIdle(), 0.3f, 0.1f);
}

TEST_F(SkillsTest, ASkillWaitsForAnimationsButNotForHitReactions) {
  View->Animations->RegisterAnimationStates("ann", {{"strike", {Clip(0.6f)}}});
  View->Animations->RegisterAnimationStates("bob", {{"hit", {Clip(1)}}});
  View->SetAttacker("ann");
  View->SetDefenders({"bob"});
  const struct {
    // Bob's hit clip lasts a second in both cases that use it, but the view waits only in the
    // second form. An unknown or missing state is no error and takes no time, and endclip ends the
    // wait that the command before it began.
    const char* Command;
    float Seconds;
  } cases[] = {{"play attacker strike", 0.6f}, {"play Defender hit", 0}, {"play currentdefender hit noblend", 1},
               {"play attacker fly", 0},       {"play attacker", 0},     {"play attacker strike; endclip", 0}};
  for (const auto& c : cases) {
    View->Commands->HandleCommand(c.Command, {});
    EXPECT_NEAR(SecondsUntilIdle(), c.Seconds, 0.1f) << c.Command;
  }
}

TEST_F(SkillsTest, ASkillIsFoundByItsIdOrItsFileName) {
  const auto add = [&](const char* id, const char* file) {
    auto skill = std::make_shared<SkillInfo>();
    skill->VadovId = id;
    skill->VadovName = file;
    View->Skills->RegisterCharacterSkill("ann", skill);
  };
  // The two skills have each other's names crosswise, so a lookup that took the first match of
  // either kind would return the wrong one. The id has to win over the file name, even that of a
  // skill registered earlier.
  add("bite", "strike");
  add("strike", "bite");
  const auto fileOf = [&](const char* fighter, const char* skill) {
    const auto found = View->Skills->GetSkillInfo(fighter, skill);
    return found ? found->VadovName : "none";
  };
  add("poke", "stab");
  EXPECT_EQ(fileOf("ANN", "strike"), "bite");
  EXPECT_EQ(fileOf("ann", "stab"), "stab");
  // The case of the skill's name matters, while that of the fighter's id above doesn't.
  EXPECT_EQ(fileOf("ann", "Strike"), "none");
  EXPECT_EQ(fileOf("ann", ""), "none");
  EXPECT_EQ(fileOf("bob", "strike"), "none");
}

// ---- Reactions

struct ReactionsTest : SkillsTest {
  Battle::BattleInstance Instance{Battle::Support::MakeBattleData({{.Id = "ann"}}, {{.Id = "bob"}, {.Id = "cid"}}, 1)};
  // These refer to characters owned by Instance, so it has to be declared before them.
  Battle::VadovCharacter &Attacker = *Instance.VadovModel->Team1[0], &First = *Instance.VadovModel->Team2[0],
                         &Second = *Instance.VadovModel->Team2[1];
  Battle::DamageEffect Hit;
  std::string Seen;

  ReactionsTest() {
    Morvent::MessageRouter::AddListener<AmbianceContext>([this](const auto& seen) { Seen += seen.Ambiance + " "; });
    auto skill = std::make_shared<SkillInfo>();
    skill->VadovId = "strike";
    // No result below has an entry for everybody: the word adds no reaction and doesn't keep the
    // other two from working.
    skill->ControlClips = {Clip(0.1f, "reaction attacker; reaction defender; reaction everybody")};
    skill->AttackerReactions = {
        {ESkillReaction::Hit, "smile"}, {ESkillReaction::Miss, "sulk"}, {ESkillReaction::Critical, "cheer"}};
    // The empty name means that a defender shows nothing when it is missed. There is no entry at
    // all for a critical hit.
    skill->DefendersReactions = {{ESkillReaction::Hit, "flinch"}, {ESkillReaction::Miss, ""}};
    for (const auto* fighter : {&Attacker, &First, &Second}) {
      AnimationStates states;
      for (const std::string state : {"smile", "sulk", "cheer", "flinch"})
        states[state] = {Clip(0.1f, "ambiance " + fighter->Name + "-" + state + " 0")};
      Fighter(fighter->UniqueId, fighter->Team);
      View->Animations->RegisterAnimationStates(fighter->UniqueId, states);
    }
    View->Skills->RegisterCharacterSkill(Attacker.UniqueId, skill);
    App->Frames(2);
    View->SetAttacker(Attacker.UniqueId);
    // Cid is in the battle but not among the defenders on the stage, so he must not react even
    // when an outcome names him.
    View->SetDefenders({First.UniqueId});
  }
  std::string Reactions() {
    Seen = "";
    View->Skills->PlaySkillAnimation(Attacker.UniqueId, "strike");
    // Called for the frames it runs, not for its result: the messages arrive while the clips play.
    SecondsUntilIdle();
    return Seen;
  }
};

TEST_F(ReactionsTest, EachFighterReactsToTheStrongestOutcome) {
  Battle::DodgeOutcome dodge(Hit, Attacker, First), otherDodge(Hit, Attacker, Second);
  Battle::MissOutcome miss(Hit, Attacker, First);
  const Battle::HealthBefore before(First);
  Battle::DamageOutcome hit(before, Hit, Attacker, First), critical(before, Hit, Attacker, First);
  critical.IsCriticalHit = true;
  const struct {
    std::vector<Battle::BaseEffectOutcome*> Outcomes;
    // A single hit outweighs misses and dodges for the attacker, and a critical hit outweighs a
    // plain one although it comes first in the list. In the second case both defenders dodge, so
    // the attacker sulks and Bob does nothing.
    const char* Reactions;
  } cases[] = {{{}, "ann-sulk bob-flinch "},  // without outcomes, every fighter in the defender's place counts as hit
               {{&dodge, &otherDodge}, "ann-sulk "},
               {{&miss, &hit, &otherDodge}, "ann-smile bob-flinch "},
               {{&critical, &hit, &miss}, "ann-cheer "}};  // bob has no reaction to a critical hit
  for (const auto& c : cases) {
    View->Reactions->SetReactions(c.Outcomes);
    EXPECT_EQ(Reactions(), c.Reactions);
  }
  // After a reset the skill must behave as with no outcomes, so nothing of the last case may
  // remain.
  View->Reactions->ResetReactions();
  EXPECT_EQ(Reactions(), cases[0].Reactions);
}

}  // namespace Quib
