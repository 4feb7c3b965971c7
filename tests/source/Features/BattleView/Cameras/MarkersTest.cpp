// The marks of the player's turn, and what fighters say.
#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Features/BattleView/Cameras/MaestroInputComponent.h"
#include "source/Features/BattleView/Cameras/QuibAudioView.h"
#include "source/Features/BattleView/Cameras/VadovVoiceOverManager.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/BattleStage.h"
#include "tests/support/OneAgainstOne.h"
#include "tests/support/RecordingSounds.h"

namespace Quib {

using enum Battle::EVadovTeam;
using Morvent::MessageRouter;

struct MarkersTest : testing::Test, BattleStage {
  SceneActor &Ann = Fighter("ann", Team1), &Bob = Fighter("bob", Team1), &Cid = Fighter("cid", Team1);  // at 3, 6 and 9

  MarkersTest() {
    Engine::Copy(Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "name": "Markers",
      "MaestroInputComponent": { "_targetTransitionCurve": [[0, 0], [1, 1]], "_invalidTargetMoveScale": 2,
        "_invalidTargetTransitionCurve": [[0, 0], [0.5, 1], [1, 0]],
        "_attackerSelectorTemplate": )" + Marker("attacker_marker") +
                                                              R"(, "_defenderSelectorTemplate": )" +
                                                              Marker("target_marker") + R"(, "_targetPingTemplate": )" +
                                                              Marker("target_marker") + "} }"));
    App->Frames(3);
  }
  static std::string Marker(const std::string& name) {  // the game's own one, with what it needs
    const std::string folder = "Assets/Features/BattleView/", controller = '"' + folder + "marker.controller\"";
    std::string text = Engine::Files::ReadText(folder + name + ".template");
    return text.replace(text.find(controller), controller.size(),
                        Engine::Files::ReadText(folder + "marker.controller"));
  }
  // Those that can be seen: "AttackerSelector at 10 type 0".
  std::string Seen() const {
    std::string text;
    for (const Engine::SceneObject* marker : Object("Markers").Children()) {
      if (!marker->IsActive() || marker->Child("Ring")->LocalScale().X <= 0) continue;
      text += Engine::Format("{0}{1} at {2:0}", text.empty() ? "" : ", ", marker->Name, marker->Position().X);
      const auto type = int32_t(marker->Find<Engine::Animator>()->Get("CharacterType"));
      if (type != 0) text += " " + Engine::EnumName(VadovTarget::ECharacterType(type));
    }
    return text;
  }
  template <class M>
  std::string After(const M& message, int32_t frames = 20) const {
    MessageRouter::RaiseMessage(message);
    App->Frames(frames);
    return Seen();
  }
};

TEST_F(MarkersTest, MarkersShowTheAttackerAndGlideToTheTarget) {
  EXPECT_EQ(After(SetSelectedAttacker{Ann}), "");
  EXPECT_EQ(After(ShowAttackerSelection()), "AttackerSelector at 3");
  EXPECT_EQ(After(HideAttackerSelection()), "");
  After(ShowDefenderSelection());
  EXPECT_EQ(After(SetSelectedDefender{.SelectedDefender = Bob, .SkipTransition = true}, 1), "DefenderSelector at 6");
  After(SetSelectedDefender{.SelectedDefender = Cid, .IsNemesis = true}, 7);
  EXPECT_NEAR(Object("DefenderSelector").Position().X, 7.5f, 0.5f);
  EXPECT_EQ(After(PingVadovTargets(), 10), "DefenderSelector at 9 Nemesis");
  EXPECT_EQ(After(HideDefenderSelection()), "");
}

TEST_F(MarkersTest, AnInvalidTargetOnlyAttractsTheMarker) {
  After(ShowDefenderSelection());
  After(SetSelectedDefender{.SelectedDefender = Bob, .SkipTransition = true});
  EXPECT_EQ(After(InvalidDefenderSelection{Bob, Ann}, 17), "DefenderSelector at 4");
  EXPECT_EQ(After(PingVadovTargets(), 25), "DefenderSelector at 6");
}

TEST_F(MarkersTest, TargetsOfASkillAreMarkedBriefly) {
  for (int32_t round = 0; round < 3; ++round) {
    const std::string seen =
        After(PingVadovTargets{.AlliedTargets = {Ann}, .NemesisTargets = {Cid}, .EnemyTargets = {Bob}}, 8);
    for (const char* marker : {"at 3 Ally", "at 6", "at 9 Nemesis"}) EXPECT_NE(seen.find(marker), std::string::npos);
    App->Frames(40);
    EXPECT_EQ(Seen(), "");
  }
  EXPECT_NE(After(PingVadovTargets{.EnemyTargets = {Bob}}, 4), "");
  EXPECT_EQ(After(EnterVadovCameraMessage(), 0), "");
  EXPECT_NE(After(PingVadovTargets{.EnemyTargets = {Bob}}, 4), "");
  EXPECT_EQ(Object("Markers").Children().size(), 5u);  // the marks are reused
}

TEST_F(MarkersTest, FightersSpeakOnTheirFirstTurnAndFirstCriticalHit) {
  RecordingSounds sounds;
  Glidan::ServiceFactory::Instance().RegisterSingleton<IAudioPlayerFacade>(Engine::Ref<IAudioPlayerFacade>(sounds));
  const auto played = [] { return std::exchange(RecordingSounds::Played, ""); };
  played();
  Battle::Support::OneAgainstOne fight{{.Id = "eve"}, {.Id = "tom"}};
  Engine::SceneObject::Create("Voices").Add<VadovVoiceOverManager>();
  for (int32_t i = 0; i < 2; ++i) {
    for (Battle::VadovCharacter* fighter : {&fight.Attacker, &fight.Defender})
      MessageRouter::RaiseMessage(AttackerSelectedMessage{*fighter});
  }
  EXPECT_EQ(played(), "eve: battle_first_turn_attacker tom: battle_first_turn_defender ");
  for (const bool isCritical : {false, true, true})
    MessageRouter::RaiseMessage(DamageOutcomeMessage{isCritical, "eve_l", "eve", "tom"});
  EXPECT_EQ(played(), "tom: hit_by_attack eve: battle_first_critical_hit tom: hit_by_attack ");

  const auto audio = The<QuibAudioView>();
  audio->Play2DAudio("drum", /*repeat=*/true);
  audio->Play3DAudio("bell", {}, /*repeat=*/false);
  audio->Stop("drum");
  audio->StopAll();
  EXPECT_EQ(played(), "drum again and again bell there no drum silence ");
}

}  // namespace Quib
