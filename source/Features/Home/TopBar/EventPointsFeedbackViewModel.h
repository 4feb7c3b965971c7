#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Home/TopBar/RewardDropFeedback.h"

namespace Quib {

// Cards with the points that the player has just won in events. They fly to the leaderboards' button. On screens
// without that button its picture comes down for a moment.
class EventPointsFeedbackViewModel : public ViewModel {
 public:
  PropertyBinding<RewardDropFeedback::Cards> EventPoints;
  PropertyBinding<bool> PlayAnimation;  // the points have arrived
  PropertyBinding<Engine::Vector3> AltIconPosition, FeedbackListPosition;

  void OnSceneStart() override;

 private:
  using Cards = RewardDropFeedback::Cards;
  void CheckUIState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void ShowFeedback(const Cards& cards, float delay);
  Engine::Routine MoveIcon(Cards cards);  // moves the picture in or out, then shows the cards
  void CollectPointFeedback();

  // Seconds between two cards, and seconds for which the last one stays.
  float _perItemDelay = 0.2f, _hideItemsDelay = 1;
  Engine::Curve _curveIn, _curveOut;             // the height of the picture, by seconds
  std::vector<std::string> _showLeftIconStates;  // UI states without the button
  Engine::Ref<Engine::SceneObject> _altFeedbackTransform, _defaultFeedbackTransform;  // where the cards show
  Engine::Ref<Engine::SceneObject> _listPlace;  // the one of the two that is used now
  bool _showAltButton = false;                  // the next cards need the picture
  bool _showingButton = false;                  // the picture is visible
  bool _playedFeedback = false;                 // the first card has arrived
  DESCRIBED(EventPointsFeedbackViewModel)
};

// A single card. It appears and disappears by itself.
class EventPointViewModel : public ViewModelOf<EventPoint> {
 public:
  PropertyBinding<std::string> PointAmount;
  PropertyBinding<Engine::Ref<Engine::Texture>> IconSprite;
  PropertyBinding<bool> ShowCard;

  void SetData(const Engine::Any& data) override;
  void HandleFrame() override;
  void Disable();  // called by the clip in which the card disappears

 private:
  float _elapsedTime = 0;
  DESCRIBED(EventPointViewModel)
};

}  // namespace Quib
