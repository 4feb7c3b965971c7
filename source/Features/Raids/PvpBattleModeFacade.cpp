#include "source/Features/Raids/PvpBattleModeFacade.h"

#include "protocol/envelope.h"
#include "protocol/raid_operations.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamSelectionSorting.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<PvpBattleModeFacade> _entry(43);

PvpBattleModeFacade::PvpBattleModeFacade(Engine::Ref<MatchmakingServiceOnline> matchmakingService,
                                         Engine::Ref<LocalizationService> localizationService,
                                         Engine::Ref<BankFacade> bankFacade,
                                         Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
                                         Engine::Ref<MatchMakingFacade> matchmakingFacade)
    : _matchmakingService(std::move(matchmakingService)),
      _localizationService(std::move(localizationService)),
      _bankFacade(std::move(bankFacade)),
      _teamSelectionFacade(std::move(teamSelectionFacade)),
      _matchmakingFacade(std::move(matchmakingFacade)) {}

// ---- The player's own crates

void PvpBattleModeFacade::StartDefendersSetup(const std::shared_ptr<CrateDataInfo>& crate) {
  const std::shared_ptr<BankDataInfo> bank = _bankFacade->GetSelectedBank();
  auto context = std::make_shared<SetDefendersTeamSelectionContext>();
  context->TeamSelectionKind = ETeamSelectionKind::Bank;
  context->CrateDataInfo = crate;
  context->MatchTitle = bank->Name();
  context->OwnSortingOption = ESortingOptions::Featured;
  context->Restrictions = StageRestrictions::Of(crate->GameItem->DefenderRestrictions());
  context->RecommendedCharacters = crate->GameItem->RecommendedDefenders();
  context->TeamKey = "bank_defense_" + bank->Id();
  context->OnTeamSelectionCompleted = [bank, crate](const std::shared_ptr<Team>& team, TeamSelectionContext&) {
    BankDataInfo::Defenders defenders;
    for (const auto& character : team->GetCharactersAttributeData()) {
      auto own = std::dynamic_pointer_cast<PlayerCharacterAttributeData>(character);
      if (own) defenders.push_back(std::move(own));
    }
    bank->AssignCrate(*crate, defenders);
    return true;
  };
  _teamSelectionFacade->OpenDefenseScreen(std::move(context));
}

// ---- Other players' crates

// Players who can't pay for a raid are offered what they lack instead of the team selection. A revenge costs nothing.
void PvpBattleModeFacade::StartMatchSetup(const Target& entry, bool isRevenge) {
  if (!entry) return;
  const std::string costItem = _teamSelectionFacade->GetBattleCostItemId();
  const int32_t cost = isRevenge ? 0 : _teamSelectionFacade->GetBattleCostQuantity();
  if (cost > The<InventoryFacade>()->GetItemQuantity(costItem)) return OfferMissing(costItem, cost);
  _matchmakingFacade->SelectedRaidTarget = entry;
  auto context = std::make_shared<SetAttackerTeamSelectionContext>();
  context->TeamSelectionKind = ETeamSelectionKind::Brawl;
  context->Defenders = entry->DefendersList;
  context->IsRevenge = isRevenge;
  context->MatchDescription = isRevenge ? "ui_text_revenge_header" : "ui_text_competitive_header";
  context->MatchTitle = _localizationService->Localize("ui_text_pre_battle_match_title");
  if (entry->Crate) {
    context->Restrictions = StageRestrictions::Of(entry->Crate->AttackerRestrictions());
    context->RecommendedCharacters = entry->Crate->RecommendedAttackers();
  }
  context->OpponentName = entry->Name;
  context->OpponentId = GetOpponentId(*entry, isRevenge);
  context->OpponentTitle = entry->TitleId;
  context->OpponentLevel = std::to_string(entry->Level);
  context->ShowOpponentLevel = true;
  if (entry->IsBot) context->OpponentProfile = entry;
  context->TeamKey = "brawl_attack";
  context->OnTeamSelectionCompleted =
      Engine::Bind(this, [this, entry, isRevenge](const std::shared_ptr<Team>& team, TeamSelectionContext&) {
        _matchmakingFacade->SelectedRaidTarget = entry;  // the player may have looked at other opponents meanwhile
        isRevenge ? _matchmakingFacade->StartRevenge(*team) : _matchmakingFacade->StartRaidAttack(*team);
        return true;
      });
  _teamSelectionFacade->OpenAttackScreen(std::move(context));
}

// A revenge is for the crate in the selected bank. The opponent is that crate's other contestant.
std::string PvpBattleModeFacade::GetOpponentId(const MatchmakingEntry& entry, bool isRevenge) const {
  const auto bank = isRevenge && _bankFacade ? _bankFacade->GetSelectedBank() : nullptr;
  const auto crate = bank ? bank->GetCrate() : nullptr;
  if (!crate) return entry.PlayerId;
  const PlayerItemCrate& item = *crate->PlayerItemCrate;
  return item.ContestantId == AccountSystem::Instance().Owner() ? item.OwnerId : item.ContestantId;
}

void PvpBattleModeFacade::GetRevengeInfo(const std::shared_ptr<PlayerItemCrate>& crate,
                                         Engine::Callback<void(const Target&)> onSuccess, Done onFailed) {
  if (!crate) return onFailed();
  auto handleResponse = [crate, onSuccess = std::move(onSuccess)](const Client::TRevengeInfoResponse& opponent) {
    onSuccess(std::make_shared<MatchmakingEntry>(opponent, *crate));
  };
  auto handleFailure = [onFailed = std::move(onFailed)](const Client::ErrorResponse& error) {
    Engine::Log::Error("[MatchMakingFacade] SelectRaidTarget(), error calling GetRevengeInfo(): error.customError = " +
                       (error.IsRefusal() ? error.customError->ToString() : "") +
                       " | error.Code = " + std::to_string(error.Code));
    onFailed();
  };
  _matchmakingService->GetRevengeInfo(crate->PlayerItemId, std::move(handleResponse), std::move(handleFailure));
}

}  // namespace Quib
