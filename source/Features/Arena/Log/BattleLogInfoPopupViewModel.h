#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Arena/Log/ArenaBattleLogInfoScoreRuleViewModel.h"
#include "source/Features/Arena/Log/ArenaBattleLogItemContext.h"
#include "source/Features/Characters/CharacterHighlightedTagManager.h"

namespace Quib {

class BattleLogInfoCompetitorViewModel;
struct ArenaBattleScriptDto;

// The record of a battle in a tournament: both teams, and which rules gave how many points.
class BattleLogInfoPopupViewModel : public ViewModelOf<ArenaBattleLogItemContext>, public ICharacterTagger {
 public:
  PropertyBinding<std::string> FinalScore, Title;
  PropertyBinding<int32_t> Stars;
  PropertyBinding<bool> IsLoadingBattleScript, IsTimeoutBattle;
  PropertyBinding<bool> IsBattleScriptMissing;  // it can't be loaded
  PropertyBinding<std::vector<ArenaScoringResult>> ScoringResults;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;

  void OnShow() override;
  void OnHide() override;
  void DismissPopup();
  const std::vector<std::string>& TaggedCharacterIds() const override { return _taggedCharacterIds; }

 private:
  void OnBattleScriptDownloaded(const std::shared_ptr<ArenaBattleScriptDto>& script);
  void ShowScoring(const ArenaBattleScriptDto& script);

  Engine::Ref<BattleLogInfoCompetitorViewModel> _leftCompetitor, _rightCompetitor;
  DownloadableAssetRef<std::shared_ptr<ArenaBattleScriptDto>> _script;
  LatestResponse _latestResponse;
  std::vector<std::string> _taggedCharacterIds;
  DESCRIBED(BattleLogInfoPopupViewModel)
};

}  // namespace Quib
