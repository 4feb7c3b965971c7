#include "source/Features/BattleView/Hud/TurnOrderViewModel.h"

#include <numeric>

#include "framework/Frames/EventProxy.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/Hud/ScorePredictionsViewModel.h"
#include "source/Features/BattleView/Hud/TurnOrderTazoViewModel.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/BattleView/StatusBarMessages.h"

namespace Quib {

DESCRIBE(TurnOrderViewModel, InitializableViewModel, TurnCounter, Show, DisplayTooltip, TooltipInfoText,
         TooltipInfoTextBottom, ShowScorePrediction, ShowAlternateScoreColor, OnInfoTooltipButton, _tazos, _slots,
         _exit, _entrance, _scorePredictions, _movementDuration, _normalTazoScale, _largeTazoScale, _tooltipTime);

void TurnOrderViewModel::Initialize() {
  _places.resize(_tazos.size());
  std::iota(_places.begin(), _places.end(), size_t(0));
  ListenWhileShown<&TurnOrderViewModel::Appear, &TurnOrderViewModel::EnterCloseUp, &TurnOrderViewModel::LeaveCloseUp,
                   &TurnOrderViewModel::Update, &TurnOrderViewModel::UpdateStatusEffects>(this);
}

void TurnOrderViewModel::OnShow() {
  InitializableViewModel::OnShow();
  TooltipInfoText = Localized("turn_order_info_text");
  TooltipInfoTextBottom = Localized("turn_order_info_text_bottom");
}

void TurnOrderViewModel::OnHide() {
  InitializableViewModel::OnHide();
  StopRoutine(_movement);
  StopRoutine(_tooltipEnd);
  DisplayTooltip = false;
}

void TurnOrderViewModel::ShowIfPopulated(bool isShown) {
  if (_isKnown) Show = isShown;
}

void TurnOrderViewModel::OnInfoTooltipButton() {
  StopRoutine(_tooltipEnd);
  DisplayTooltip = !DisplayTooltip;
  if (!DisplayTooltip) return;
  _tooltipEnd = Morvent::EventProxy::InvokeLater(Engine::RealSeconds(_tooltipTime),
                                                 Engine::Bind(this, [this] { DisplayTooltip = false; }), this);
}

// ---- A new order

void TurnOrderViewModel::Update(const TurnOrderUpdateMessage& message) {
  _isKnown = true;
  if (message.TazoContexts.size() != _tazos.size()) return;
  if (_isMoving) FinishMove();
  _contexts = message.TazoContexts;
  if (_isPopulated) _places = FindPlaces();
  TurnCounter = Localized("turn_number", message.TurnCount);
  if (message.TurnScorePrediction) _scorePredictions->SetData(*message.TurnScorePrediction);
  if (!std::exchange(_isPopulated, true)) {
    Show = true;
    ShowScorePrediction = message.TurnScorePrediction && !message.TurnScorePrediction->empty();
    const auto root = MaestroSceneObject::Instance();
    ShowAlternateScoreColor = root && root->IsBossBattle();
    return FinishMove();
  }
  static constexpr float tooFast = 2;  // too fast to follow the portraits
  if (Engine::Time::Scale() > tooFast) return FinishMove();
  _isMoving = true;
  if (Owner().IsActiveInScene()) _movement = StartRoutine(Move(size_t(message.HighlightIndex)));
}

// Matches portraits by their place, because a fighter may be in the row twice, with different statuses. A portrait
// whose fighter isn't in the new order gets its statuses later, with its next fighter.
void TurnOrderViewModel::UpdateStatusEffects(const TurnOrderStatusEffectsMessage& message) {
  if (message.TazoContexts.size() != _contexts.size()) return;
  _contexts = message.TazoContexts;
  for (size_t i = 0; i < _tazos.size(); ++i) {
    const TurnOrderTazoContext& context = _contexts[_places[i]];
    if (_tazos[i]->Context().Matches(context)) _tazos[i]->UpdateStatusEffects(context);
  }
}

// Assigns each portrait to the first free place of its fighter. Portraits without one get the remaining places: they
// leave the row and return as the new fighters.
std::vector<size_t> TurnOrderViewModel::FindPlaces() const {
  static constexpr size_t none = SIZE_MAX;
  std::vector<size_t> places(_tazos.size(), none);
  std::vector<size_t> open(_contexts.size());
  std::iota(open.begin(), open.end(), size_t(0));
  for (size_t i = 0; i < _tazos.size(); ++i) {
    const auto own =
        std::ranges::find_if(open, [&](size_t place) { return _tazos[i]->Context().Matches(_contexts[place]); });
    if (own == open.end()) continue;
    places[i] = *own;
    open.erase(own);
  }
  for (size_t& place : places) {
    if (place != none) continue;
    place = open.front();
    open.erase(open.begin());
  }
  return places;
}

// ---- The animation

Engine::Routine TurnOrderViewModel::Move(size_t highlighted) {
  std::vector<std::pair<Engine::Ref<Engine::SceneObject>, Engine::Vector3>> moves;
  for (size_t i = 0; i < _tazos.size(); ++i) {
    if (_tazos[i]->Context().Matches(_contexts[_places[i]])) continue;
    const Engine::Vector3 position = _tazos[i]->Owner().Position();
    moves.emplace_back(_tazos[i]->Owner(), Engine::Vector3{position.X, _exit->Position().Y, position.Z});
  }
  co_await Glide(moves);
  for (const auto& path : moves) path.first->SetPosition(_entrance->Position());
  TakePlaces();
  Highlight(highlighted);
  moves.clear();
  for (size_t i = 0; i < _tazos.size(); ++i) moves.emplace_back(_tazos[i]->Owner(), _slots[i]->Position());
  co_await Glide(moves);
  FinishMove();
}

Engine::Routine TurnOrderViewModel::Glide(
    std::vector<std::pair<Engine::Ref<Engine::SceneObject>, Engine::Vector3>> moves) {
  std::vector<Engine::Vector3> starts;
  for (const auto& path : moves) starts.push_back(path.first->Position());
  if (moves.empty()) co_return;
  for (float elapsed = 0; elapsed < _movementDuration; elapsed += Engine::Time::Delta()) {
    for (size_t i = 0; i < moves.size(); ++i) {
      moves[i].first->SetPosition(starts[i] + (moves[i].second - starts[i]) * (elapsed / _movementDuration));
    }
    co_await Engine::NextFrame();
  }
}

void TurnOrderViewModel::TakePlaces() {
  const auto before = _tazos;
  for (size_t i = 0; i < before.size(); ++i) {
    before[i]->SetData(_contexts[_places[i]]);
    _tazos[_places[i]] = before[i];
  }
  std::ranges::sort(_places);  // every portrait is at its place now
}

void TurnOrderViewModel::FinishMove() {
  _isMoving = false;
  TakePlaces();
  for (size_t i = 0; i < _tazos.size(); ++i) _tazos[i]->Owner().SetPosition(_slots[i]->Position());
  Highlight(0);
  StopRoutine(_movement);  // must be last, because this function may run in that routine
}

// The first portrait is larger than the others, and lies on top of them.
void TurnOrderViewModel::Highlight(size_t alsoHighlighted) {
  for (size_t i = _tazos.size(); i-- > 0;) {
    _tazos[i]->UpdateTazoHighlight(i == 0 || i == alsoHighlighted);
    _tazos[i]->UpdateTazoScale(i == 0 ? _largeTazoScale : _normalTazoScale);
    _tazos[i]->Owner().SetSiblingIndex(INT32_MAX);
  }
}

}  // namespace Quib
