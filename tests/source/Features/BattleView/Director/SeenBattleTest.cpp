// A whole battle, as the rules play it and the stage shows it.
#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Animation/SkillManager.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/Loading/CharacterObjectFactory.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "tests/source/Features/BattleView/Animation/ClipStage.h"
#include "tests/support/TestBattle.h"

namespace Quib {

using namespace Battle;
using Morvent::MessageRouter;

struct SeenBattleTest : testing::Test, ClipStage {
  std::shared_ptr<BattleInstance> Instance = std::make_shared<BattleInstance>(MakeData());
  VadovMaestro Director{Instance, *View};
  std::map<std::string, int32_t> Bars;  // the health that each one shows
  std::vector<std::string> NotAtHome;   // the fighters who were out of their places at the player's turn
  int32_t InputRequests = 0;
  bool IsInputRequested = false, IsOver = false;

  static BattleInstanceData MakeData() {
    std::vector<Trigger> triggers;
    triggers.emplace_back(MomentValidator(), Condition(),
                          Support::One<DamageEffect>([](auto& hit) { hit.Target = ETargetType::SelectedTarget; }));
    const auto blow = std::make_shared<SkillImpl>("blow", "blow", "", "blow", "", "", 0, 0, "1", ESkillType::Active,
                                                  std::move(triggers));
    return Support::MakeBattleData(
        {{.Id = "ann", .Attack = 150, .Skills = {blow}}, {.Id = "eve", .Attack = 130, .Skills = {blow}}},
        {{.Id = "bob", .Speed = 130, .Skills = {blow}}, {.Id = "cid", .Speed = 70, .Skills = {blow}}}, 3);
  }
  SeenBattleTest() {
    for (const EHelper place : {EHelper::Attacker, EHelper::Defender, EHelper::DefenderFront, EHelper::Hidden}) {
      Place(place);
    }
    const auto blow = std::make_shared<SkillInfo>();
    blow->VadovId = "blow";
    blow->ControlClips = {Clip(0.6f, "leap; play attacker strike; damage 1; play defender hit", 0.1f),
                          Clip(0.1f, "leap back")};
    for (const VadovCharacter* one : Instance->VadovModel->AllCharacters) {
      CharacterObjectFactory::MakeFighter(Fighter(one->UniqueId, one->Team).Owner());
      View->Animations->RegisterAnimationStates(
          one->UniqueId, {{"idle", {Clip(1)}}, {"strike", {Clip(0.4f)}}, {"hit", {Clip(2)}}, {"defeated", {Clip(1)}}});
      View->Animations->SetDefaultAnim(one->UniqueId, "idle");
      View->Skills->RegisterCharacterSkill(one->UniqueId, blow);
    }
    App->Frames(2);
    MessageRouter::AddListener<HealthStatusBarMessage>(
        [this](const auto& bar) { Bars[bar.SceneObject->Identifier()] = bar.Current; });
    MessageRouter::AddListener<ShowAttackerSkills>([this](const auto&) { IsInputRequested = true; });
    MessageRouter::AddListener<EndMatchMessage>([this](const auto&) { IsOver = true; });
  }
  void Respond() {
    if (!std::exchange(IsInputRequested, false)) return;
    ++InputRequests;
    for (const auto& fighter : View->Characters->AllCharacters()) {
      const auto follower = fighter->GetSceneComponentOfType<FollowerComponent>();
      if (follower->TargetHelper() != follower->GetDefaultHelper()) NotAtHome.push_back(fighter->Identifier());
    }
    MessageRouter::RaiseMessage(OnSelectedSkill{"blow"});
  }
};

TEST_F(SeenBattleTest, StatusBarsEndAtTheHealthOfTheBattleModel) {
  Director.StartBattle();
  for (int32_t frames = 0; !IsOver && frames < 5000; ++frames) {
    App->Frame();
    Respond();
  }
  EXPECT_TRUE(IsOver);
  EXPECT_GT(InputRequests, 5);
  EXPECT_TRUE(NotAtHome.empty());
  for (const VadovCharacter* one : Instance->VadovModel->AllCharacters) {
    EXPECT_EQ(Bars[one->UniqueId], one->Stats.Health.CurrentValue()) << one->Name;
  }
  const std::string problems = Problems();
  // Only failures count: this stage lacks some content, which is logged.
  EXPECT_EQ(problems.find("failed"), std::string::npos) << problems;
}

}  // namespace Quib
