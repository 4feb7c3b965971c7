#include "source/Features/Home/TopBar/EventPointsFeedbackViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EventPointsFeedbackViewModel, ViewModel, EventPoints, PlayAnimation, AltIconPosition, FeedbackListPosition,
         _perItemDelay, _hideItemsDelay, _curveIn, _curveOut, _showLeftIconStates, _altFeedbackTransform,
         _defaultFeedbackTransform);
DESCRIBE(EventPointViewModel, ViewModel, PointAmount, IconSprite, ShowCard, Disable);

using Self = EventPointsFeedbackViewModel;

// ---- All cards

void EventPointsFeedbackViewModel::OnSceneStart() {
  ViewModel::OnSceneStart();
  The<RewardDropFeedback>()->ShowFeedback.Add(Engine::Bind<&Self::ShowFeedback>(this));
  Morvent::UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&Self::CheckUIState>(this));
  AltIconPosition = Engine::Vector3{0, 110, 0};
  _listPlace = _defaultFeedbackTransform;
}

void EventPointsFeedbackViewModel::CheckUIState(const std::string& previous, const std::string& next, int32_t,
                                                const Engine::Any&) {
  const auto showsLeftIcon = [this](const std::string& state) {
    return std::ranges::count(_showLeftIconStates, state) > 0;
  };
  if (showsLeftIcon(next) && _altFeedbackTransform) {
    _showAltButton = true;
    _listPlace = _altFeedbackTransform;
  } else if (showsLeftIcon(previous) && _defaultFeedbackTransform) {
    _showAltButton = false;
    _listPlace = _defaultFeedbackTransform;
  }
}

void EventPointsFeedbackViewModel::ShowFeedback(const Cards& cards, float delay) {
  _playedFeedback = false;
  PlayAnimation = false;
  if (_listPlace) FeedbackListPosition = _listPlace->Position();
  for (size_t i = 0; i < cards.size(); ++i) {
    cards[i]->CollectPointFeedback = Engine::Bind<&Self::CollectPointFeedback>(this);
    cards[i]->ShowDelay = _perItemDelay * float(i) + delay;
    cards[i]->HideDelay = _hideItemsDelay + _perItemDelay * float(cards.size() - 1) + delay;
  }
  if (_showAltButton) {
    StartRoutine(MoveIcon(cards));
  } else {
    EventPoints = cards;
  }
}

Engine::Routine EventPointsFeedbackViewModel::MoveIcon(Cards cards) {
  const Engine::Curve& curve = _showingButton ? _curveOut : _curveIn;
  for (float time = 0; time < curve.LastTime();) {
    co_await Engine::NextFrame();
    time += Engine::Time::Delta();
    AltIconPosition = Engine::Vector3{0, curve.At(time), 0};
  }
  _showingButton = !_showingButton;
  if (!cards.empty()) EventPoints = cards;
}

void EventPointsFeedbackViewModel::CollectPointFeedback() {
  if (std::exchange(_playedFeedback, true)) return;
  PlayAnimation = true;
  if (_showingButton) StartRoutine(MoveIcon({}));
}

// ---- A card

void EventPointViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  _elapsedTime = 0;
  ShowCard = false;
  IconSprite = _data->Img;
  PointAmount = _data->PointAmount;
}

void EventPointViewModel::HandleFrame() {
  if (!_data) return;
  if (_elapsedTime >= _data->HideDelay) {
    ShowCard = false;
    std::exchange(_data, nullptr)->CollectPointFeedback();
    return;
  }
  if (_elapsedTime >= _data->ShowDelay && !ShowCard) ShowCard = true;
  _elapsedTime += Engine::Time::Delta();
}

void EventPointViewModel::Disable() { Owner().SetActive(false); }

}  // namespace Quib
