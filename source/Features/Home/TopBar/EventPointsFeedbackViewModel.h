#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Home/TopBar/RewardDropFeedback.h"

namespace Quib {

// The cards with the points that the player has just won in events. Where the button of the leaderboards isn't there to
// take them, a picture of it comes down for that long.
class EventPointsFeedbackViewModel : public ViewModel {
 public:
  PropertyBinding<RewardDropFeedback::Cards> EventPoints;
  PropertyBinding<bool> PlayAnimation;  // they have arrived
  PropertyBinding<Engine::Vector3> AltIconPosition, FeedbackListPosition;

  void OnSceneStart() override;

 private:
  using Cards = RewardDropFeedback::Cards;
  void CheckUIState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void ShowFeedback(const Cards& cards, float delay);
  Engine::Routine MoveIcon(Cards cards);  // in or out; then these show
  void CollectPointFeedback();

  float _perItemDelay = 0.2f, _hideItemsDelay = 1;  // seconds: between two cards, and how long the last one stays
  Engine::Curve _curveIn, _curveOut;                // the height of that picture, over seconds
  std::vector<std::string> _showLeftIconStates;     // the states without the button
  Engine::Ref<Engine::SceneObject> _altFeedbackTransform, _defaultFeedbackTransform;  // where the cards show
  Engine::Ref<Engine::SceneObject> _listPlace;                                        // one of the two
  bool _showAltButton = false;                                                        // the next cards need the picture
  bool _showingButton = false;                                                        // it is there
  bool _playedFeedback = false;  // the first of these cards has arrived
  DESCRIBED(EventPointsFeedbackViewModel)
};

// One card, which comes and goes by itself.
class EventPointViewModel : public ViewModelOf<EventPoint> {
 public:
  PropertyBinding<std::string> PointAmount;
  PropertyBinding<Engine::Ref<Engine::Texture>> IconSprite;
  PropertyBinding<bool> ShowCard;

  void SetData(const Engine::Any& data) override;
  void HandleFrame() override;
  void Disable();  // by the clip with which it goes

 private:
  float _elapsedTime = 0;
  DESCRIBED(EventPointViewModel)
};

}  // namespace Quib
