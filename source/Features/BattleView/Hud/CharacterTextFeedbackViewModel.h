#pragma once

#include <deque>

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/TextFeedbackContext.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

class VadovTextFeedback;

// The floating texts of a fighter: damage and healing in the upper row, most others in the lower one. One text appears
// per frame; the others wait, in the lower row until there is room.
class CharacterTextFeedbackViewModel : public ViewModel {
 public:
  using Template = Engine::Ref<VadovTextFeedback>;

  void AddUpperFeedback(const Template& look, TextFeedbackContext context) { Add(look, _upperRow, std::move(context)); }
  void AddLowerFeedback(const Template& look, TextFeedbackContext context) { Add(look, _lowerRow, std::move(context)); }
  void HideAllFeedbacks();  // those that wait still appear later
  void SetUpperFeedbackPosition(Engine::Vector2 point);
  void SetLowerFeedbackPosition(Engine::Vector2 point);    // further inside at the screen's edge: its texts are long
  void RefreshLeftAnimation(Engine::Vector2 screenPoint);  // texts move towards the middle of the screen

 private:
  static constexpr ptrdiff_t MAX_FEEDBACK_PER_FRAME = 10;  // if more are waiting for one row, a new text is dropped
  using Row = Engine::Ref<Engine::UiRect>;
  struct FeedbackQueueItem {
    Template Look;
    Row Parent;
    TextFeedbackContext Context;
  };

  void Add(const Template& look, const Row& parent, TextFeedbackContext context);
  int32_t CountBelow() const;
  bool Overlaps(const CharacterTextFeedbackViewModel& other) const;  // texts of two close fighters would overlap
  bool HasRoom(const FeedbackQueueItem& item) const;
  void ShowNext();
  void Deactivate(VadovTextFeedback& text);

  Row _upperRow, _lowerRow;
  int32_t _lowerRoom = 0;  // the maximum number of texts there; 0: unlimited
  std::vector<Template> _active;
  std::deque<FeedbackQueueItem> _waiting;
  bool _isLeftAnimation = false;
  DESCRIBED(CharacterTextFeedbackViewModel)
};

}  // namespace Quib
