#include "app/samples/server/Catalogue.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterSkillModel.h"
#include "source/Features/Characters/EvolutionModel.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct EvolutionsTest : StartedGame {
  CharacterFacade::Evolutions Reported;
  int32_t Responses = 0;

  void SetUp() override {
    {
      const auto catalogue = Server.World().Of<Samples::Catalogue>();
      auto& characters = catalogue->Models.CharacterListResponse->CharacterList;
      std::ranges::find(characters, "chief", &Client::TCharacter::Id)->EvolutionSkinsMap = {{1, "chief"}, {2, "blaze"}};
    }
    Start();
    ASSERT_TRUE(GoHome());
  }
  CharacterFacade& Characters() { return *Locator().Resolve<CharacterFacade>(); }
  void SendRequest(const std::string& character) {
    Characters().GetEvolutionProgress(character, [this](const CharacterFacade::Evolutions& reported) {
      Reported = reported;
      ++Responses;
    });
  }
};

TEST_F(EvolutionsTest, EachEvolutionListsItsBenefitsAndPrice) {
  SendRequest("judge");
  SendRequest("chief");  // only the last request is answered
  ASSERT_TRUE(App->FramesUntil([this] { return Responses > 0; }));
  App->Frames(20);
  EXPECT_EQ(Responses, 1);

  const auto chief = Characters().GetCharacterByGameItemId("chief");
  ASSERT_EQ(chief->Evolution(), 1);
  std::string brings, takes;
  for (const auto& evolution : Reported) {
    EXPECT_TRUE(evolution->IsActive());
    EXPECT_EQ(evolution->IsNextEvolution(), evolution->EvolutionLevel == 2);
    brings += std::to_string(evolution->EvolutionLevel);
    if (evolution->HasSkillUnlock) brings += " " + evolution->UnlockedSkill->Skill->Id;
    if (const auto& skin = evolution->SkinUnlock) brings += " skin " + std::to_string(skin->SkinId);
    brings += ", ";
    ASSERT_EQ(evolution->Requirements.size(), 1u);
    const MaterialRequirementModel& material = *evolution->Requirements[0];
    const int32_t owned = Locator().Resolve<InventoryFacade>()->GetItemQuantity(material.Id());
    EXPECT_EQ(evolution->CanEvolve(), owned >= material.RequiredQuantity);
    takes += material.AmountLabel() + " " + material.Id() + ", ";
  }
  EXPECT_EQ(brings, "2 skin 2, 3 chief_1_vanguard, 4 chief_2_sabre, ");
  EXPECT_EQ(takes, "5/2 iron, 4 atom_north, 6 atom_north, ");
}

TEST_F(EvolutionsTest, AnUnknownCharacterHasNoEvolutions) {
  SendRequest("nobody");
  EXPECT_TRUE(App->FramesUntil([this] { return Responses == 1; }));
  EXPECT_TRUE(Reported.empty());
}

}  // namespace
}  // namespace Quib
