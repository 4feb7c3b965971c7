#include "source/Features/BattleView/Hud/ScoreFeedbackViewModel.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/Hud/ScoreItemViewModel.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

DESCRIBE(ScoreFeedbackViewModel, InitializableViewModel, ShowFeedback, TotalScoreString, PointsImagePath,
         ReferenceScoreItems, _itemSpacing);

void ScoreFeedbackViewModel::Initialize() {
  _isTutorialBattle = !TutorialStatus::IsOnRailsCompleted();
  ListenWhileShown<&ScoreFeedbackViewModel::OnScore>(this);
}

void ScoreFeedbackViewModel::OnShow() {
  InitializableViewModel::OnShow();
  ShowFeedback = !_isTutorialBattle && IsScored();
  if (!ShowFeedback) return;
  _totalScore = 0;
  TotalScoreString = "0";
  _iconPath = PointsIcon();
  DownloadableAssetHelper::DownloadAndFillRawImage(_iconPath, this, PointsImagePath);
}

void ScoreFeedbackViewModel::OnHide() {
  InitializableViewModel::OnHide();
  DownloadableAssetHelper::ClearHandle(std::exchange(_iconPath, ""), this);
  while (!_displayedItems.empty()) ResetScoreItem(*_displayedItems.back());
}

void ScoreFeedbackViewModel::OnScore(const ScoreFeedbackMessage& message) {
  if (!ShowFeedback) return;
  for (const Line& line : _displayedItems) {
    if (line->Type() == message.Type) return line->UpdatePoints(message.ScoreAmount);
  }
  auto* line = FindFreeLine();
  if (!line) return;
  _displayedItems.push_back(*line);
  RepositionScoreItems();
  line->SetPointInfo(message.Type, message.ScoreAmount, Localized(message.LocKey));
}

ScoreItemViewModel* ScoreFeedbackViewModel::FindFreeLine() {
  if (!_scoreItemPool.empty()) {
    const Line line = _scoreItemPool.back();
    _scoreItemPool.pop_back();
    return line.Get();
  }
  const auto isShown = [](const Line& line) { return line->Owner().Parent()->IsActiveInScene(); };
  const auto reference = std::ranges::find_if(ReferenceScoreItems, isShown);
  if (reference == ReferenceScoreItems.end()) return nullptr;
  auto& line = Engine::Copy(**reference, (*reference)->Owner().Parent());
  line.HideScoreAction.Add(Engine::Bind<&ScoreFeedbackViewModel::ResetScoreItem>(this));
  return &line;
}

void ScoreFeedbackViewModel::ResetScoreItem(ScoreItemViewModel& line) {
  line.Owner().SetActive(false);
  _totalScore += line.Points();
  TotalScoreString = StringUtils::ToUnitPresentationCommaOnly(_totalScore);
  std::erase(_displayedItems, Line(line));
  _scoreItemPool.push_back(line);
  RepositionScoreItems();
}

void ScoreFeedbackViewModel::RepositionScoreItems() {
  for (size_t i = 0; i < _displayedItems.size(); ++i) _displayedItems[i]->SetItemPosition(-_itemSpacing * float(i));
}

}  // namespace Quib
