#include "source/Features/Arena/Log/BattleLogInfoPopupViewModel.h"

#include <algorithm>

#include "source/Battle/Score/ScoringRules.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/ArenaBattleScriptJsonParser.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/Log/BattleLogInfoCompetitorViewModel.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BattleLogInfoPopupViewModel, InitializableViewModel, FinalScore, Title, Stars, IsLoadingBattleScript,
         IsTimeoutBattle, IsBattleScriptMissing, ScoringResults, PointsImagePath, DismissPopup, _leftCompetitor,
         _rightCompetitor);

void BattleLogInfoPopupViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  Title = _data->PlayerIsAttacker ? "arena_battle_log_attack_header" : "arena_battle_log_defense_header";
  _leftCompetitor->UpdateCompetitor(_data->Attacker);
  _rightCompetitor->UpdateCompetitor(_data->Defender);
  DownloadableAssetHelper::DownloadAndFillRawImage(_data->Tournament->ScorePointsIconUrl, this, PointsImagePath);
  DownloadableAssetHelper::Clear(_script);
  IsLoadingBattleScript = true;
  _script = ArenaTournamentFacade::RequestBattleScript(
      _data->BattleDetail.BattleHistoryUrl,
      _latestResponse.MakeCallback([this](const auto& script) { OnBattleScriptDownloaded(script); }));
}

void BattleLogInfoPopupViewModel::OnHide() {
  ViewModelOf::OnHide();
  _taggedCharacterIds.clear();
  The<CharacterHighlightedTagManager>()->ClearHighlightedTags(*this);
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, PointsImagePath);
  _latestResponse.Forget();
  DownloadableAssetHelper::Clear(_script);
  for (const auto& side : {_leftCompetitor, _rightCompetitor}) side->OnHide();
}

void BattleLogInfoPopupViewModel::DismissPopup() { ClosePopup(*this); }

void BattleLogInfoPopupViewModel::OnBattleScriptDownloaded(const std::shared_ptr<ArenaBattleScriptDto>& script) {
  IsLoadingBattleScript = false;
  IsBattleScriptMissing = !script;
  if (!script) return;
  _leftCompetitor->UpdateCharactersTeam(script->leftTeam);
  _rightCompetitor->UpdateCharactersTeam(script->rightTeam);
  _taggedCharacterIds.clear();
  for (const auto* team : {&script->leftTeam, &script->rightTeam}) {
    for (const CharacterDto& fighter : *team) {
      const bool isNew = std::ranges::find(_taggedCharacterIds, fighter.identifier) == _taggedCharacterIds.end();
      if (isNew) _taggedCharacterIds.push_back(fighter.identifier);
    }
  }
  The<CharacterHighlightedTagManager>()->SetHighlightedTags(*this, _data->Tournament->HighlightedTags);
  ShowScoring(*script);
}

void BattleLogInfoPopupViewModel::ShowScoring(const ArenaBattleScriptDto& script) {
  FinalScore = StringUtils::ToUnitPresentationCommaOnly(script.scoreDelta);
  Stars = script.starsCount;
  IsTimeoutBattle = script.IsTimeoutBattle();
  std::vector<ArenaScoringResult> results;
  for (const auto& [id, points] : script.leftScoring) {
    const auto rule = _data->Tournament->GetScoringRuleById(id);
    if (!rule) continue;  // the rule is no longer part of the tournament, so there is no text for it
    results.push_back({Localized(rule->ScoringRuleLocalizationKey()), points});
  }
  ScoringResults = results;
}

}  // namespace Quib
