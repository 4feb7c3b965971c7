#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class ScoreItemViewModel;
struct ScoreFeedbackMessage;

// What the player has scored in the battle: a line for each kind of points that are just coming, and the total, which
// they join as they fade.
class ScoreFeedbackViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> ShowFeedback;
  PropertyBinding<std::string> TotalScoreString;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 protected:
  virtual bool IsScored() const = 0;  // whether the present battle is one of the mode
  virtual std::string PointsIcon() const = 0;

 private:
  using Line = Engine::Ref<ScoreItemViewModel>;

  void OnScore(const ScoreFeedbackMessage& message);
  ScoreItemViewModel* TakeLine();  // null: there is no place for one
  void ResetScoreItem(ScoreItemViewModel& line);
  void RepositionScoreItems();

  std::vector<Line> ReferenceScoreItems;  // one for each layout; the first one whose place is shown serves
  float _itemSpacing = 35;
  std::vector<Line> _scoreItemPool, _displayedItems;  // the latter from above
  int32_t _totalScore = 0;
  std::string _iconPath;
  bool _isTutorialBattle = false;
  DESCRIBED(ScoreFeedbackViewModel)
};

}  // namespace Quib
