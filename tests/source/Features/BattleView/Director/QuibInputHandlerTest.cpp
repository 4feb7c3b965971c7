#include "source/Features/BattleView/Director/QuibInputHandler.h"

#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/BattleView/Animation/SkillManager.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "tests/support/BattleStage.h"
#include "tests/support/TestBattle.h"

namespace Quib {

using Morvent::MessageRouter;
using namespace Battle;

// Ann's turn, against Bob and Cid.
struct QuibInputHandlerTest : testing::Test, BattleStage {
  std::shared_ptr<const ISkill> Slow = std::make_shared<SkillImpl>("slow", "slow", "", "", "", "", /*warmup=*/2, 3, "",
                                                                   ESkillType::Active, std::vector<Trigger>());
  BattleInstance Instance{Support::MakeBattleData({{.Id = "ann", .Skills = {Support::Strike(), Slow}}},
                                                  {{.Id = "bob", .Defense = 200}, {.Id = "cid"}}, 1)};
  VadovCharacter &Ann = *Instance.VadovModel->Team1[0], &Bob = *Instance.VadovModel->Team2[0],
                 &Cid = *Instance.VadovModel->Team2[1];
  std::unique_ptr<WaitForInputVadovFlowEvent> InputRequest;
  std::string Response;  // the player's target and skill since it was last read: "cid strike"
  std::vector<std::string> Aimed, Refused;
  std::vector<UISkillInfo> Buttons;
  bool AreButtonsShown = false;

  QuibInputHandlerTest() {
    for (VadovCharacter* one : {&Ann, &Bob, &Cid}) Fighter(one->UniqueId, one->Team);
    for (VadovActiveSkill* skill : Ann.ActiveSkills()) skill->ReduceCooldown(1);  // her turn has begun
    View->OnInput.Add(
        [this](VadovCharacter& target, const std::string& skill) { Response = target.Name + " " + skill; });
    MessageRouter::AddListener<SetSelectedDefender>([this](const SetSelectedDefender& message) {
      Aimed.push_back(NameOf(message.SelectedDefender) + (message.SkipTransition ? "" : " gliding"));
    });
    MessageRouter::AddListener<PingStatusEffectStatusBarMessage>([this](const auto& message) {
      Refused.push_back(NameOf(message.SceneObject) + " " + Engine::EnumName(message.StatusEffectType));
    });
    MessageRouter::AddListener<SetAttackerSkills>([this](const auto& message) { Buttons = message.VadovSkills; });
    MessageRouter::AddListener<ShowAttackerSkills>([this](const auto&) { AreButtonsShown = true; });
    MessageRouter::AddListener<HideAttackerSkills>([this](const auto&) { AreButtonsShown = false; });
  }
  std::string NameOf(const Engine::Ref<ISceneObject>& object) {
    for (const VadovCharacter* one : Instance.VadovModel->AllCharacters) {
      if (object && object->Identifier() == one->UniqueId) return one->Name;
    }
    return "nobody";
  }
  static CharacterList ListOf(std::initializer_list<VadovCharacter*> characters) {
    CharacterList list;
    for (VadovCharacter* character : characters) list.push_back(character);
    return list;
  }
  void RequestInput(std::initializer_list<VadovCharacter*> valid, std::initializer_list<VadovCharacter*> taunting = {},
                    std::initializer_list<VadovCharacter*> hidden = {}) {
    InputRequest = std::make_unique<WaitForInputVadovFlowEvent>(Ann, ListOf(valid), ListOf(taunting), ListOf(hidden),
                                                                ListOf({&Bob, &Cid}));
    View->WaitForInput(*InputRequest);
  }
  static void TapCharacter(const VadovCharacter& character) {
    MessageRouter::RaiseMessage(OnSelectedCharacter{character.UniqueId});
  }
  std::string Tap(const std::string& skill) {
    MessageRouter::RaiseMessage(OnSelectedSkill{skill});
    return std::exchange(Response, "");
  }
  static void SetAutoBattle(bool isOn) { MessageRouter::RaiseMessage(OnAutoBattleButtonClick{isOn}); }
};

TEST_F(QuibInputHandlerTest, AReadySkillIsUsedOnTheChosenTarget) {
  EXPECT_EQ(Tap("strike"), "");  // it isn't the player's turn yet
  RequestInput({&Bob, &Cid});
  ASSERT_EQ(Buttons.size(), 2u);
  EXPECT_TRUE(Buttons[0].IsActive);
  EXPECT_FALSE(Buttons[1].IsActive);
  EXPECT_EQ(Buttons[1].MaxCooldown, 2);  // the skill can't be used before its second turn
  EXPECT_EQ(Tap("slow"), "");
  EXPECT_TRUE(AreButtonsShown);
  TapCharacter(Cid);
  EXPECT_EQ(Aimed, (std::vector<std::string>{"bob", "cid gliding"}));
  EXPECT_EQ(Tap("strike"), "cid strike");
  EXPECT_FALSE(AreButtonsShown);
  EXPECT_EQ(Tap("strike"), "");
}

TEST_F(QuibInputHandlerTest, TheTargetIsKeptWhileItCanBeChosen) {
  RequestInput({&Bob, &Cid});
  TapCharacter(Cid);
  Tap("strike");
  RequestInput({&Cid, &Bob});
  EXPECT_EQ(Aimed.back(), "cid");
  Tap("strike");
  RequestInput({&Bob});
  EXPECT_EQ(Aimed.back(), "bob");
}

TEST_F(QuibInputHandlerTest, TheLastAttackerIsBackInPlaceWhenATurnStarts) {
  Place(EHelper::Attacker, {3, 0, 0});
  const auto skill = std::make_shared<SkillInfo>();
  skill->VadovId = "stalk";
  View->Skills->RegisterCharacterSkill(Ann.UniqueId, skill);
  View->RunSkill({.SkillId = "stalk", .AttackerId = Ann.UniqueId});
  ASSERT_TRUE(App->FramesUntil([this] { return !View->Busy.IsBusy(); }));
  ASSERT_EQ(View->Characters->SelectedAttacker(), Ann.UniqueId);
  RequestInput({&Bob, &Cid});
  EXPECT_EQ(View->Characters->SelectedAttacker(), "");
  EXPECT_EQ(Tap("strike"), "bob strike");
}

TEST_F(QuibInputHandlerTest, TheReasonForAnInvalidTargetIsShown) {
  RequestInput({&Bob}, /*taunting=*/{&Bob});
  TapCharacter(Cid);
  EXPECT_EQ(Refused, (std::vector<std::string>{"bob Taunt"}));
  RequestInput({&Bob}, {&Bob}, /*hidden=*/{&Cid});
  TapCharacter(Cid);
  EXPECT_EQ(Refused, (std::vector<std::string>{"bob Taunt", "bob Taunt", "cid Hidden"}));
  EXPECT_EQ(Tap("strike"), "bob strike");
}

TEST_F(QuibInputHandlerTest, AutoBattlePlaysImmediatelyAndIsRecorded) {
  EXPECT_EQ(View->GetAutoPlayBehavior(), EAutoPlayBehavior::Full);
  RequestInput({&Bob, &Cid});
  SetAutoBattle(true);
  EXPECT_EQ(std::exchange(Response, ""), "cid strike");  // the weaker one
  EXPECT_EQ(View->GetAutoPlayBehavior(), EAutoPlayBehavior::Full);
  RequestInput({&Bob});
  EXPECT_EQ(std::exchange(Response, ""), "bob strike");
  SetAutoBattle(false);
  RequestInput({&Bob});
  EXPECT_EQ(Response, "");
  EXPECT_EQ(Tap("strike"), "bob strike");
  EXPECT_EQ(View->GetAutoPlayBehavior(), EAutoPlayBehavior::Partial);
}

TEST_F(QuibInputHandlerTest, AfterASurrenderNoSkillCanBeChosen) {
  RequestInput({&Bob, &Cid});
  MessageRouter::RaiseMessage(SurrenderBattleMessage());
  EXPECT_FALSE(AreButtonsShown);
  SetAutoBattle(true);
  EXPECT_EQ(Tap("strike"), "");
}

}  // namespace Quib
