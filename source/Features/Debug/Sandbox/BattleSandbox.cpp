#include "source/Features/Debug/Sandbox/BattleSandbox.h"

#include "framework/UI/UIManager.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/Characters/Attributes/GICharacterAttributeData.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

std::string BattleSandboxStageInfoMock::GetEndMatchUIState() const {
  return UIStateConstants::END_MATCH_BATTLE_SANDBOX;
}

std::shared_ptr<GICharacterAttributeData> BattleSandbox::StrengthOf(const Enemy& enemy) {
  const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(enemy.CharacterId);
  if (!character) return nullptr;
  return std::make_shared<GICharacterAttributeData>(character->GameItem,
                                                    CharacterProgress{.Level = enemy.Level,
                                                                      .Quality = enemy.Quality,
                                                                      .Evolution = enemy.Evolution,
                                                                      .ActivePromotion = enemy.ActivePromotionLevel,
                                                                      .PromotionOwned = character->PromotionOwned()},
                                                    character->GetAttributes()->Behavior);
}

std::vector<std::shared_ptr<GICharacterAttributeData>> BattleSandbox::Defenders() const {
  std::vector<std::shared_ptr<GICharacterAttributeData>> defenders;
  for (const Enemy& enemy : Enemies) {
    if (auto strength = StrengthOf(enemy)) defenders.push_back(std::move(strength));
  }
  return defenders;
}

void BattleSandbox::OpenAttackScreen() {
  auto context = std::make_shared<SetAttackerTeamSelectionContext>();
  context->Defenders = Defenders();
  context->MatchTitle = "Battle Sandbox Match";
  context->OnTeamSelectionCompleted = Engine::Bind<&BattleSandbox::OnTeamSelectionCompleted>(this);
  context->TeamKey = "battle_sandbox_key";
  context->AttackerInjectableSkills = InjectableSkills;
  Morvent::UIManager::Instance().DisableLayer(Morvent::UIManager::DebugLayerIndex);
  The<TeamSelectionFacade>()->OpenAttackScreen(std::move(context));
}

bool BattleSandbox::OnTeamSelectionCompleted(const std::shared_ptr<Team>& team, TeamSelectionContext&) {
  auto stage = std::make_shared<BattleSandboxStageInfoMock>(InjectableSkills);
  stage->OnBattleFinished = Engine::Bind<&BattleSandbox::BattleFinished>(this);
  PreBattleParameters parameters(*team, Defenders());
  parameters.AttackerInjectedSkills = InjectableSkills;
  The<BattleFacade>()->StartBattle(parameters, stage);
  return true;
}

// The battle has thrown out the menu's scene, and the way home may take a while.
static Engine::Routine ReturnToMenu(Engine::Ref<BattleSandbox> sandbox) {
  co_await Engine::Until([sandbox] {
    return !sandbox || (The<QuibStateManager>()->CurrentState() == GameState::Home &&
                        !UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_01));
  });
  if (!sandbox) co_return;
  sandbox->IsBack = true;
  Morvent::UIManager::Instance().ChangeState(Morvent::UIManager::Instance().DebugState);
}

void BattleSandbox::BattleFinished(const std::shared_ptr<Battle::BattleInstance>&, int32_t, bool, bool,
                                   RewardsListener finished) {
  finished({});
  Engine::Routines::Start(ReturnToMenu(this));
}

}  // namespace Quib
