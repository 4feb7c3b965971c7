#include "source/Features/BattleView/Hud/ScorePredictionsViewModel.h"

#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(ScorePredictionsViewModel, ViewModel, _texts);

void ScorePredictionsViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* scores = data.As<std::vector<int32_t>>();
  if (!scores) return;
  for (size_t i = 0; i < std::min(scores->size(), _texts.size()); ++i) {
    const int32_t score = (*scores)[i];
    const bool hasPlus = i == 0 || score > 0;
    _texts[i]->Text = i > 0 && score == 0 ? "" : (hasPlus ? "+" : "") + std::to_string(score);
  }
}

}  // namespace Quib
