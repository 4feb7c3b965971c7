// What the player sees of the fighters, and how he plays his turn.
#include "source/Battle/Skills/ISkill.h"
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
  void EnterAll() {
    Enter({{.Id = "ann", .Health = 4100},
           {.Id = "bob", .Health = 2180},
           {.Id = "cid", .Health = 980},
           {.Id = "dan", .Health = 70}},
          {{.Id = "eve", .Health = 9500},
           {.Id = "fay", .Health = 1290},
           {.Id = "gus", .Health = 310},
           {.Id = "hal", .Health = 2400}});
  }
};

TEST_F(HudTest, EachFighterHasABarWithHisHealth) {
  EnterAll();
  EXPECT_TRUE(Reads("4100") && Reads("9500"));
  Hit("ann", 3000);
  EXPECT_TRUE(Reads("1100") && !Reads("4100"));
  Hit("fay", 1280);
  EXPECT_TRUE(Reads("10"));
  Tell(RemoveStatusBarMessage{On("gus")});
  Tell(HealthStatusBarMessage{false, 5, 310, On("gus")});
  Wait();
  EXPECT_FALSE(Reads("310") || Reads("5"));
  Tell(ActivateStatusBarMessage{On("gus"), 155, 310});
  Wait();
  EXPECT_TRUE(Reads("155"));
  Morvent::UIManager::Instance().DisableLayer(0);
  Wait();
  EXPECT_EQ(Texts(), "");
}

TEST_F(HudTest, ATapAimsAndASkillThatIsReadyIsPlayed) {
  EnterAll();
  TapOn("eve");
  EXPECT_EQ(std::exchange(Chosen, ""), On("eve")->Identifier() + " ");
  Ask("ann", {{.Skill = Slow.get(),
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
  EXPECT_TRUE(Reads("2"));
  TapSkill("slow");
  EXPECT_EQ(Chosen, "");
  TapSkill("strike");
  EXPECT_EQ(Chosen, "strike ");
  Tell(HideAttackerSkills());
  Wait();
  EXPECT_FALSE(Reads("2"));
}

}  // namespace
}  // namespace Quib
