#include "source/Features/Teams/Selection/SetAttackersViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayersWords.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/AllianceWarsTeamSelection.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTeamSelection.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/InfoPopups/InfoButtonFacade.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/TowerStates.h"
#include "source/Features/Tower/TowerTeamSelection.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Features/Zaph/ZaphStageInfoPopupContext.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Features/Zaph/ZaphTeamSelection.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using Morvent::UIManager;
using Kind = ETeamSelectionKind;

DESCRIBE(SetAttackersViewModel, TeamSelectionViewModel, Defender1, Defender2, Defender3, Defender4, TotalDefenderPower,
         RegionIcon, RegionColor, TeamSelectionKind, IsRevenge, IsRegionTitle, IsSpecialTitle, ExhaustAttackers,
         OpponentName, OpponentTitle, OpponentLevel, ShowOpponentLevel, TournamentTimer, OnOpponentClick, OnTotemClick,
         OnAllianceWarsTotemClick, OnZaphTotemClick, OnEnduranceTowerInfoButtonClick, _defaultHeaderColor);

static Kind CurrentKind() { return The<TeamSelectionFacade>()->CurrentTeamSelectionKind(); }

void SetAttackersViewModel::SetScreenData(const Engine::Any& data) {
  TeamSelectionViewModel::SetScreenData(data);
  _attack = std::dynamic_pointer_cast<SetAttackerTeamSelectionContext>(_context);
  if (!_attack) return;
  size_t place = 0;
  for (auto* defender : {&Defender1, &Defender2, &Defender3, &Defender4}) {
    *defender = place < _attack->Defenders.size() ? _attack->Defenders[place] : nullptr;
    ++place;
  }
  TotalDefenderPower = _attack->GetTotalDefenderTeamPower();
}

void SetAttackersViewModel::OnScreenShow() {
  AnalyticsManager::Instance().StartSnappinessMeasure("open_setattackers");
  MainDescription = "";
  TeamSelectionViewModel::OnScreenShow();
  if (!_attack) return;
  const Kind kind = CurrentKind();
  TeamSelectionKind = kind >= Kind::Arena && kind <= Kind::EnduranceTower ? int32_t(kind) - int32_t(Kind::Bank) : 0;
  OpponentName = Localized("ui_text_pre_battle_defender_power");
  OpponentTitle = OpponentLevel = TournamentTimer = "";
  ShowOpponentLevel = IsRevenge = IsRegionTitle = IsSpecialTitle = ExhaustAttackers = HasTotem = false;
  RegionColor = _defaultHeaderColor;
  switch (kind) {
    case Kind::Arena:
      ShowArena();
      break;
    case Kind::AllianceWars:
      ShowWar();
      break;
    case Kind::EnduranceTower:
      ShowTower();
      break;
    case Kind::Brawl:
      ShowOpponentLevel = true;
      ShowOpponent();
      ShowStage();
      break;
    default:
      ShowStage();
  }
  AnalyticsManager::Instance().EndSnappinessMeasure("open_setattackers");
}

void SetAttackersViewModel::OnScreenHide() {
  TeamSelectionViewModel::OnScreenHide();
  HasTotem = false;
  CanClick = true;
  _opponentId.clear();
  _regionColor.Forget();
}
void SetAttackersViewModel::HandleDisable() {
  _clock.Clear();
  TeamSelectionViewModel::HandleDisable();
}

// ---- The place of the battle

void SetAttackersViewModel::ShowStage() {
  if (!_attack->Restrictions) {
    const auto& stats = _attack->PredefinedStats;
    MainDescription = stats ? stats->GetDescription(*The<LocalizationService>(), true) : _attack->MatchDescription;
  }
  if (_attack->IsRegionTitle) ShowRegion();
  IsRegionTitle = _attack->IsRegionTitle;
  IsSpecialTitle = _attack->IsSpecialTitle;
  IsRevenge = _attack->IsRevenge;
  Title = _attack->MatchTitle;
  const auto* zaph = dynamic_cast<const ZaphSetAttackerContext*>(_attack.get());
  HasTotem = zaph && !zaph->TotemPath.empty();
  if (HasTotem) ShowTotem(zaph->TotemPath);
}
void SetAttackersViewModel::ShowRegion() {
  RegionIcon = The<GameItemFacade>()->GetGameItemById<GIRegion>(_attack->RegionId);
  The<AssetFacade>()->GetRegionColorAsync(
      _attack->RegionId, _regionColor.Only([this](const Engine::Color& color) { RegionColor = color; }));
}

// ---- The opponent

void SetAttackersViewModel::ShowOpponent() {
  _opponentId = _attack->OpponentId;
  OpponentName = PlayersWords::Show(EPlayersWords::PlayerName, _attack->OpponentName);
  OpponentLevel = _attack->OpponentLevel;
  const std::string title = The<PlayerProfileFacade>()->GetTitleById(_attack->OpponentTitle);
  OpponentTitle = title.empty() ? _attack->OpponentTitle : Localized(title);
}

void SetAttackersViewModel::ShowArena() {
  ShowOpponent();
  const auto* arena = dynamic_cast<const SetAttackerArenaTeamSelectionContext*>(_attack.get());
  if (!arena) return;
  const ArenaTournamentInfo& tournament = *arena->TournamentInfo;
  Title = Localized(tournament.TitleLocKey());
  ExhaustAttackers = tournament.ExhaustAttackers;
  if (MainDescription.Value().empty()) MainDescription = tournament.DescriptionLocKey();
  _clock.Set(tournament.GetNextStateTime());
  ShowTournament(tournament);
}

void SetAttackersViewModel::ShowWar() {
  Title = _attack->MatchTitle;
  _opponentId = _attack->OpponentId;
  ShowWarOpponent();
  const auto event = The<AllianceWarsFacade>()->GetCurrentEventData();
  if (!event) return;
  HasTotem = true;
  _clock.Set(event->GetCurrentPhaseEndTimestamp());
}
void SetAttackersViewModel::ShowWarOpponent() {
  const auto wars = The<AllianceWarsFacade>();
  const auto war = wars->GetWarGroupStateInfo();
  const auto event = wars->GetCurrentEventData();
  const auto enemies = war && event ? war->GetWarGroupAlliance(event->GetCurrentOpponentId()) : nullptr;
  const auto opponent = enemies ? enemies->GetPlayer(_opponentId) : nullptr;
  if (!opponent) return;
  OpponentName = PlayersWords::Show(EPlayersWords::PlayerName, opponent->Name);
  OpponentLevel = std::to_string(opponent->Level);
  OpponentTitle = Localized(The<PlayerProfileFacade>()->GetTitleById(opponent->TitleId));
}

void SetAttackersViewModel::ShowTower() {
  const auto* tower = dynamic_cast<const EnduranceTowerSetAttackersContext*>(_attack.get());
  if (tower) Title = TextIn(tower->StageData->Floor->EnduranceTower->LocalizationKeysMap, "TITLE");
  if (!_attack->MatchDescription.empty()) OpponentName = Localized(_attack->MatchDescription);
}

// ---- Starting the battle

void SetAttackersViewModel::Finish(bool isConfirmed) {
  if (!MayFight() || AsksFirst(isConfirmed)) return;
  CanClick = false;
  const auto selection = The<TeamSelectionFacade>();
  const auto context = _context;
  if (context && context->OnTeamSelectionCompleted &&
      !context->OnTeamSelectionCompleted(selection->GetPlayerTeam(), *context)) {
    return UpdateSelectionBindings();
  }
  selection->FinishSetAttackersSelection();
  _clock.Clear();
}

void SetAttackersViewModel::HandleTimeOut() {
  const auto* arena = dynamic_cast<const SetAttackerArenaTeamSelectionContext*>(_attack.get());
  if (!arena || CurrentKind() != Kind::Arena) return;  // when a war's phase ends there is nothing to do
  const auto leave = [tournament = arena->TournamentInfo] {
    UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOBBY, tournament);
  };
  ActionDialogHelper::ShowDialog(leave, EActionDialogueType::Confirm, "arena_timeout_popup_title",
                                 "arena_timeout_popup_desc", "bt_ok", "", false, {}, 1);
}

// ---- Buttons that open popups

void SetAttackersViewModel::OnOpponentClick() {
  const Kind kind = CurrentKind();
  if (_opponentId.empty() || kind == Kind::Zaph || kind == Kind::Campaign) return;
  Engine::Any who = _opponentId;
  if (kind == Kind::Brawl && _attack->IsBot) who = The<MatchMakingFacade>()->SelectedRaidTarget;
  if (const auto* arena = dynamic_cast<const SetAttackerArenaTeamSelectionContext*>(_attack.get())) {
    who = std::pair(_opponentId, arena->TournamentInfo->Id);
  }
  UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE, who);
}
void SetAttackersViewModel::OnTotemClick() {
  const auto* arena = dynamic_cast<const SetAttackerArenaTeamSelectionContext*>(_attack.get());
  if (!arena) return;
  The<InfoButtonFacade>()->ShowInfoPopup(
      arena->TournamentInfo, The<ArenaTournamentFacade>()->GetTotemTargetTabForTournament(*arena->TournamentInfo));
}
void SetAttackersViewModel::OnAllianceWarsTotemClick() {
  const auto* war = dynamic_cast<const AllianceWarsSetAttackerContext*>(_attack.get());
  if (war) UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_TOTEM_POPUP_ATTACK, war->TotemInfo);
}
void SetAttackersViewModel::OnZaphTotemClick() {
  const auto* zaph = dynamic_cast<const ZaphSetAttackerContext*>(_attack.get());
  if (zaph)
    UIManager::Instance().ChangeState(ZaphStates::ZAPH_EVENT_INFO_POPUP, ZaphStageInfoPopupContext{zaph->StageData});
}
void SetAttackersViewModel::OnEnduranceTowerInfoButtonClick() {
  UIManager::Instance().ChangeState(TowerStates::ENDURANCE_TOWER_INFO_POPUP);
}

}  // namespace Quib
