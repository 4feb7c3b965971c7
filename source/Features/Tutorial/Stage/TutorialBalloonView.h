#pragma once

#include <vector>

#include "engine/ui/Graphic.h"
#include "source/Features/Tutorial/TutorialStepConfig.h"

namespace Quib {

// The speech balloon, with a tail that points at the speaker.
class TutorialBalloonView : public Engine::Component {
 public:
  // The descriptor's sizes and positions are for a screen of 16:9, whose ratio is 1. Without a descriptor
  // the balloon is hidden.
  void Show(const std::shared_ptr<BalloonDescriptor>& descriptor, float ratio);
  void Hide();

  static void SetAnchor(Engine::UiRect& rect, EAnchorPresets preset, float x, float y);
  static void SetPivot(Engine::UiRect& rect, EPivotPresets preset);

  void HandleCreation() override;

 private:
  void ShowTail(const BalloonDescriptor& descriptor);
  Engine::Vector3 PlaceOfTail(ETutorialArrowBehaviour edge, float offset) const;

  Engine::Ref<Engine::SceneObject> _balloon;
  Engine::Ref<Engine::Label> _text;
  std::vector<Engine::Ref<Engine::SceneObject>> _tails;  // one for each edge of the balloon
  Engine::Ref<Engine::SceneObject> _topLeftAnchor, _topRightAnchor, _bottomLeftAnchor, _bottomRightAnchor;
  Engine::Ref<Engine::SceneObject> _currentTail;
  float _fontSize = 0;  // as set in the scene
  DESCRIBED(TutorialBalloonView)
};

}  // namespace Quib
