#include "source/Features/BattleModes/BattleServiceBase.h"

#include <fmt/format.h>

#include "protocol/battle_finish.h"
#include "protocol/endpoints/battle.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "source/Battle/BattleInstance.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Common/Errors/ServiceErrors.h"
#include "source/Features/BattleModes/BattleCharacterStats.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Services/IBattleLog.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void BattleServiceBase::StoreBattle(std::string_view mode, const Client::TBattleParameters& parameters) {
  BattleParameters = parameters;
  if (auto log = Kestrix::ErrorReporter::ErrorReporterPackage::ErrorReporterApi) {
    log->Log(fmt::format("Starting {} Battle [id={}]", mode, std::string(parameters.BattleId)));
  }
}

namespace {
struct FinishContext : Engine::Object, IBattleValidationContext {
  const std::shared_ptr<Battle::BattleInstance> Instance;
  explicit FinishContext(std::shared_ptr<Battle::BattleInstance> instance) : Instance(std::move(instance)) {}
  std::shared_ptr<Battle::BattleInstance> EndedBattleInstance() const override { return Instance; }
};
}  // namespace

void BattleServiceBase::EndBattleRequest(EndedBattle battle, CallRules rules,
                                         ResponseListener<Client::TBattleResume> done, FailureListener failed) {
  using Utils = ClientBattleUtils;
  const auto catalogue = The<GameItemFacade>();
  auto& attackers = BattleParameters.Attackers;
  auto& defenders = BattleParameters.Defenders;
  if (battle.Attackers.empty()) battle.Attackers = Utils::FromBattleCharacters(*catalogue, attackers);
  if (battle.Defenders.empty()) battle.Defenders = Utils::FromBattleCharacters(*catalogue, defenders);
  const Battle::VadovModel& model = *battle.Instance->VadovModel;
  Utils::UpdateTBattleCharacterListWithStats(attackers, battle.Attackers);
  Utils::UpdateTBattleCharacterListWithStats(defenders, battle.Defenders);
  Utils::UpdateTBattleCharacterListWithPersistentHP(attackers, model.Team1);
  Utils::UpdateTBattleCharacterListWithPersistentHP(defenders, model.Team2);

  auto result = std::make_shared<Client::TBattleResult>();
  result->BattleId = BattleParameters.BattleId;
  result->Stars = battle.Stars;
  result->BattleInputs = Utils::CreateBattleInputList(*battle.Instance);
  result->LeftScoring = battle.LeftScoring;
  result->RightScoring = battle.RightScoring;
  result->LeftTeamPowers = Utils::GetTeamPower(battle.Attackers);
  result->RightTeamPowers = Utils::GetTeamPower(battle.Defenders);
  result->PoweredLeftTeam = attackers;
  result->PoweredRightTeam = defenders;
  result->FinishFlow = battle.Flow;
  result->Achievements = battle.Achievements;

  if (const auto log = The<IBattleLog>()) log->CurrentEndingBattleID = BattleParameters.BattleId;
  auto call = MakeCall<Client::BattleFinish, Client::TBattleResult>(std::move(result));
  call->Context = std::make_shared<FinishContext>(battle.Instance);
  static constexpr auto countedBefore = Client::TECustomErrorType::ERROR_DUPLICATE_END_BATTLE_REQUEST;
  rules.AlreadyDoneError = countedBefore;
  rules.IsBattleCritical = true;
  UndecidedBattle::Instance().HandleResultSent(*call);
  auto handleFailure = [done, failed = std::move(failed)](const Client::ErrorResponse& error) {
    // Reloads the inventory in three cases. The battle may have counted in an earlier attempt, even if this one is
    // refused for another reason. Or the server says that it has counted, also if the player lost it by starting
    // another battle elsewhere. Or the battle is invalid, which costs as much as a defeat.
    const auto& refusal = error.customError;  // null: the inventory is already being reloaded
    const bool hasCounted = refusal && (error.IsRetry || refusal->Type == countedBefore);
    if (hasCounted || ServiceErrorFactory::IsInvalidBattleError(error)) The<InventoryService>()->UpdatePlayerModels({});
    if (!ServiceErrorFactory::IsDone(error, countedBefore)) return failed(error);
    done(Client::TypedParsedServiceResponse<Client::TBattleResume>({}));
  };
  Call(std::move(call), rules, done, Engine::Bind(this, std::move(handleFailure)));
  Engine::FrameClock::Guard("The analytics of a battle failed",
                            [&] { TrackBattleCharacterStats(BattleParameters, battle); });
}

}  // namespace Quib
