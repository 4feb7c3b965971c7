#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct Label;
}

namespace Quib {

// The points if the battle ends in this turn, and how they change with each of the next turns.
class ScorePredictionsViewModel : public ViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // a list of int32_t

 private:
  std::vector<Engine::Ref<Engine::Label>> _texts;
  DESCRIBED(ScorePredictionsViewModel)
};

}  // namespace Quib
