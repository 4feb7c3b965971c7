#pragma once

#include "framework/Components/StateMachineEventDispatcher.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A number or word that floats up from a fighter. Its animator rests in "off", plays to one side and ends in "End".
class VadovTextFeedback : public ViewModel, public Morvent::IAnimatorStateEnterHandler {
 public:
  PropertyBinding<std::string> TextFeedback;
  PropertyBinding<Engine::Color> TextColor;
  Engine::Event<VadovTextFeedback&> OnShowFinished;

  void SetData(const Engine::Any& data) override;  // a TextFeedbackContext
  void OnStateEnter(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) override;

 private:
  bool _isLeftAnimation = false;
  DESCRIBED(VadovTextFeedback)
};

}  // namespace Quib
