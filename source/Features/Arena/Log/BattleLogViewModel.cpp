#include "source/Features/Arena/Log/BattleLogViewModel.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib::Arena {

DESCRIBE(BattleLogViewModel, InitializableViewModel, TitleLocKey, Timer, TimerLabel, ShowTimerDuration, IsSpecialEvent,
         IsLoadingAsset, RibbonColor, AttackedBattles, DefendedBattles, PointsImagePath);

void BattleLogViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  _data->MarkBattleLogAsSeen();
  TitleLocKey = _data->TitleLocKey();
  IsSpecialEvent = _data->IsSpecial;
  DownloadableAssetHelper::DownloadAndFillRawImage(_data->ScorePointsIconUrl, this, PointsImagePath);
  RibbonColor = Engine::Color{1, 1, 1, 0};  // hides the last tournament's colour
  _art.Load(*_data, Engine::Bind(this, [this, wheel = GuardFlag(IsLoadingAsset)](const ArenaTournamentAssets& art) {
    RibbonColor = art.RibbonColor;
  }));
  UpdateView();
  The<ArenaTournamentFacade>()->OnTournamentUpdated().Add(Engine::Bind<&BattleLogViewModel::OnTournamentUpdated>(this));
}

void BattleLogViewModel::OnHide() {
  ViewModelOf::OnHide();
  if (_data) _data->MarkBattleLogAsSeen();  // includes attacks that came while the log was open
  The<ArenaTournamentFacade>()->OnTournamentUpdated().Remove(
      Engine::Bind<&BattleLogViewModel::OnTournamentUpdated>(this));
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, PointsImagePath);
  _clock.Clear();
  _art.Unload();
}

void BattleLogViewModel::OnTournamentUpdated(const std::shared_ptr<ArenaTournamentInfo>& tournament,
                                             ETournamentUpdateType kind) {
  if (!_data || tournament->Id != _data->Id) return;
  kind == ETournamentUpdateType::Leaderboard ? UpdateAttacksAndDefenses() : UpdateView();
}

void BattleLogViewModel::UpdateView() {
  const bool hasEnded = _data->IsClaimed || _data->EventState == ELiveOpsEventState::Claim ||
                        _data->EventState == ELiveOpsEventState::End;
  ShowTimerDuration = !hasEnded;
  TimerLabel = hasEnded ? "arena_battle_log_event_ended" : "arena_info_timer_ends_in";
  hasEnded ? _clock.Clear() : _clock.Set(_data->GetNextStateTime());
  UpdateAttacksAndDefenses();
}

void BattleLogViewModel::UpdateAttacksAndDefenses() {
  const auto list = [this](const ArenaTournamentBattleInfo::Details& battles, bool playerIsAttacker) {
    std::vector<ArenaBattleLogItemContext> rows;
    for (const ArenaTournamentBattleDetail& battle : battles) rows.emplace_back(_data, battle, playerIsAttacker);
    return rows;
  };
  ArenaTournamentBattleInfo::Details battles;
  const std::string& player = AccountSystem::Instance().Owner();
  if (_data->BattleInfo) _data->BattleInfo->FindAttackedBattlesNonAlloc(player, battles);
  AttackedBattles = list(battles, true);
  battles.clear();
  if (_data->BattleInfo) _data->BattleInfo->FindDefendedBattlesNonAlloc(player, battles);
  DefendedBattles = list(battles, false);
}

}  // namespace Quib::Arena
