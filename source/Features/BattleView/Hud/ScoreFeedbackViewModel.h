#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class ScoreItemViewModel;
struct ScoreFeedbackMessage;

// The player's points in the battle: a line for each kind of points just scored, and the total. When a line disappears,
// its points are added to the total.
class ScoreFeedbackViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> ShowFeedback;
  PropertyBinding<std::string> TotalScoreString;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 protected:
  virtual bool IsScored() const = 0;  // whether the mode of the current battle counts points
  virtual std::string PointsIcon() const = 0;

 private:
  using Line = Engine::Ref<ScoreItemViewModel>;

  void OnScore(const ScoreFeedbackMessage& message);
  ScoreItemViewModel* FindFreeLine();  // null: no layout is shown
  void ResetScoreItem(ScoreItemViewModel& line);
  void RepositionScoreItems();

  // One for each layout of the screen; lines are copies of the first one that is shown.
  std::vector<Line> ReferenceScoreItems;
  float _itemSpacing = 35;
  std::vector<Line> _scoreItemPool, _displayedItems;  // the latter from top to bottom
  int32_t _totalScore = 0;
  std::string _iconPath;
  bool _isTutorialBattle = false;
  DESCRIBED(ScoreFeedbackViewModel)
};

}  // namespace Quib
