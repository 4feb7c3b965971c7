// What the player sees of the fighters, and how a turn is played.
#include <set>

#include "engine/ui/UiRect.h"
#include "protocol/zaph_alliance_events.h"
#include "protocol/zaph_alliance_stages.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Features/BattleView/Hud/BossStatusBarViewModel.h"
#include "source/Features/BattleView/Hud/HudBindings.h"
#include "source/Features/Tutorial/Markers/DynamicTutorialMarker.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/HudStage.h"

namespace Quib {
namespace {

using Battle::Support::Strike;

struct HudTest : HudStage {
  std::string Chosen;
  std::shared_ptr<const Battle::ISkill> Skill = Strike("strike"), Slow = Strike("slow");

  HudTest() {
    Morvent::MessageRouter::AddListener<OnSelectedCharacter>(
        [this](const auto& choice) { Chosen += choice.CharacterSceneObjectName + " "; });
    Morvent::MessageRouter::AddListener<OnSelectedSkill>(
        [this](const auto& choice) { Chosen += choice.SkillId + " "; });
  }
};

TEST_F(HudTest, EachFighterHasABarWithItsHealth) {
  EnterAll();
  EXPECT_TRUE(CanRead("4100") && CanRead("9500"));
  Hit("ann", 3000);
  EXPECT_TRUE(CanRead("1100") && !CanRead("4100"));
  Hit("fay", 1280);
  EXPECT_TRUE(CanRead("10"));
  SendMessage(RemoveStatusBarMessage{On("gus")});
  SendMessage(HealthStatusBarMessage{false, 5, 310, On("gus")});
  Wait();
  EXPECT_FALSE(CanRead("310") || CanRead("5"));
  SendMessage(ActivateStatusBarMessage{On("gus"), 155, 310});
  Wait();
  EXPECT_TRUE(CanRead("155"));
  Morvent::UIManager::Instance().DisableLayer(0);
  Wait();
  EXPECT_EQ(Texts(), "");
}

TEST_F(HudTest, ABarFlashesWhenTheFightersTurnBegins) {
  EnterAll();
  const auto brightest = [] {
    float alpha = 0;
    for (const auto* flash : Engine::Scenes::FindAll<AnimationBinding>()) {
      alpha = std::max(alpha, flash->Owner().Find<Engine::CanvasGroup>()->Alpha);
    }
    return alpha;
  };
  for (int32_t turn = 0; turn < 2; ++turn) {
    EXPECT_EQ(brightest(), 0);
    SendMessage(ActionTimerPingMessage{On("eve")});
    Wait(0.1f);
    EXPECT_GT(brightest(), 0.5f);
    Wait(0.6f);
  }
}

TEST_F(HudTest, TutorialsFindEachFighterAndItsBar) {
  EnterAll();
  std::set<std::string> markers;
  for (const auto* marker : Engine::Scenes::FindAll<DynamicTutorialMarker>()) markers.insert(marker->GetMarker());
  for (const char* name : {"ATTACKER_ANN", "BAR_ATTACKER_ANN", "DEFENDER_HAL", "BAR_DEFENDER_HAL"}) {
    EXPECT_TRUE(markers.contains(name)) << name;
  }
}

TEST_F(HudTest, TheBossBarLosesOneColorAfterTheOther) {
  ClientServices services;
  FeatureItemService features{services};
  FixedCampaignModelsService campaigns{services};
  GameItemService items{services, features, campaigns};
  GameItemFacade catalogue{items};
  Glidan::ServiceFactory::Instance().RegisterSingleton<GameItemFacade>(Engine::Ref<GameItemFacade>(catalogue));
  ZaphEventInfo event{Client::TZaphAllianceEvent()};
  Client::TZaphAllianceStageConfig config;
  config.BossHpColors = {"#FF0000", "#FFFF00", "#00FF00"};
  Enter({{.Id = "ann"}}, {{.Id = "ogre", .Health = 900}, {.Id = "imp", .Health = 50}},
        std::make_shared<ZaphEventStageInfo>(event, config, nullptr, Client::TZaphAllianceStageStatus()));
  const auto& bar = *Engine::Scenes::FindAll<BossStatusBarViewModel>().at(0);
  const Engine::Color red(1, 0, 0), yellow(1, 1, 0), green(0, 1, 0), none(0, 0, 0, 0);
  struct Case {
    int32_t Damage;
    float Fill;
    Engine::Color Front, Back;
  };
  Wait(6);  // two seconds for each colour
  for (const Case& one :
       {Case{0, 1, green, yellow}, {60, 0.8f, green, yellow}, {240, 1, yellow, red}, {450, 0.5f, red, none}}) {
    Hit("ogre", one.Damage);
    Wait(4);
    EXPECT_TRUE(CanRead(std::to_string(Fighter("ogre").Stats.Health.CurrentValue())));
    EXPECT_NEAR(bar.HealthFill, one.Fill, 0.001f);
    EXPECT_EQ(bar.HealthColor.Value(), one.Front);
    EXPECT_EQ(bar.BackHealthColor.Value(), one.Back);
  }
  EXPECT_TRUE(CanRead("50"));
  for (const auto& [fighter, health] : {std::pair("ogre", INT32_MAX - 1), std::pair("imp", INT32_MAX - 2)}) {
    SendMessage(HealthStatusBarMessage{true, health, INT32_MAX, On(fighter)});
    Wait(8);
    EXPECT_TRUE(CanRead(std::to_string(health))) << Texts();
  }
}

TEST_F(HudTest, ATapChoosesATargetAndReadySkillsCanBeUsed) {
  EnterAll();
  TapOn("eve");
  EXPECT_EQ(std::exchange(Chosen, ""), On("eve")->Identifier() + " ");
  ShowSkills("ann", {{.Skill = Slow.get(),
                      .Id = "slow",
                      .BgColor = Engine::Color(1, 0.6f, 0.1f),
                      .CurrentCooldown = 2,
                      .MaxCooldown = 3,
                      .Order = 3,
                      .IsAvailable = true},
                     {.Skill = Skill.get(),
                      .Id = "strike",
                      .IsActive = true,
                      .BgColor = Engine::Color(0.9f, 0.3f, 0.3f),
                      .IsAvailable = true}});
  EXPECT_TRUE(CanRead("2"));
  TapSkill("slow");
  EXPECT_EQ(Chosen, "");
  TapSkill("strike");
  EXPECT_EQ(Chosen, "strike ");
  SendMessage(HideAttackerSkills());
  Wait();
  EXPECT_FALSE(CanRead("2"));
}

}  // namespace
}  // namespace Quib
