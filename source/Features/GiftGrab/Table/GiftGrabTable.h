#pragma once

#include <optional>

#include "engine/core/Routine.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"

namespace Engine {
struct Clip;
struct ClipPlayer;
}  // namespace Engine

namespace Quib {

class GiftGrabCardViewModel;
class GiftGrabViewModel;
struct GiftGrabAnimationsContainer;

// Controls the course of the game on its table. Each state is a routine. It ends by naming the next state, or waits
// until the player or the server changes the state.
class GiftGrabTable : public Engine::Object {
 public:
  using Cards = std::vector<Engine::Ref<GiftGrabCardViewModel>>;  // by position

  GiftGrabTable(GiftGrabViewModel& screen, Engine::Ref<Engine::ClipPlayer> animation,
                Engine::Ref<GiftGrabAnimationsContainer> clips, Cards cards);

  void Start();  // continues where the server's status says
  void StartNewRun();

  bool IsWaitingForPick() const;  // in all other states the player has to wait, or has left
  bool IsAutoplay() const { return _isAutoplay; }
  void SetAutoplay(bool isAutoplay);

  void LeaveWithLoot();
  void GiveUp();
  void Recover();
  void HandleFailure(const ServerError* error);
  void PlayClip(Engine::Ref<Engine::Clip> clip);  // replaces the current clip

 private:
  class Skips;
  using State = Engine::Routine (GiftGrabTable::*)();

  Engine::Routine Run();
  void ChangeState(State state);

  // ---- The states

  Engine::Routine Intro();
  Engine::Routine DealCards();
  Engine::Routine SelectCard();
  Engine::Routine RevealCard();
  Engine::Routine RewardCard();
  Engine::Routine BustCard();
  Engine::Routine TurnCards();
  Engine::Routine ClearCards();
  Engine::Routine UpdateStage();
  Engine::Routine SummaryReward();

  void ShowEndOf(Engine::Ref<Engine::Clip> clip);
  Engine::Routine PlayToItsEnd(Engine::Ref<Engine::Clip> clip, const Skips* skips);
  void HandleCardSelected(const GiftGrabCardContext& card);
  void HandleHit(const GiftGrabHit& hit);
  void HandleRecovery();
  void HandleLoot(const GiftGrabFacade::Drops& loot);
  GiftGrabFacade::Failed MakeFailureHandler();

  Engine::Ref<GiftGrabFacade> _facade;
  Engine::Ref<GiftGrabViewModel> _screen;
  Engine::Ref<Engine::ClipPlayer> _animation;
  Engine::Ref<GiftGrabAnimationsContainer> _clips;
  Cards _cards;

  Engine::RoutineHandle _running;            // the routine of the current state
  State _state = nullptr, _next = nullptr;   // null: not decided yet
  std::optional<GiftGrabCardContext> _card;  // the card that the player has picked
  std::optional<GiftGrabHit> _hit;
  bool _isAutoplay = false;
  bool _isHurried = false;  // the player has skipped the turning of the cards, so they also leave at once
};

}  // namespace Quib
