/*
 * Runs the game on the table as a chain of state routines. Run starts the state that ChangeState
 * has named, and a state whose routine has ended stays current until another is named. A won stage
 * goes from DealCards over SelectCard, RevealCard, RewardCard, TurnCards and ClearCards to
 * UpdateStage, which deals again; a bust leads to BustCard, the end of the run to SummaryReward.
 * Answers of the facade come back through handlers such as HandleHit and HandleFailure. The screen
 * holds the stage and the loot, so it is updated before the next state is named.
 */
#include "source/Features/GiftGrab/Table/GiftGrabTable.h"

#include "engine/animation/Clip.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/ServiceErrors.h"
#include "source/Common/Util/CollectionExtensions.h"
#include "source/Features/GiftGrab/GiftGrabConstants.h"
#include "source/Features/GiftGrab/GiftGrabStates.h"
#include "source/Features/GiftGrab/Table/GiftGrabAssets.h"
#include "source/Features/GiftGrab/Table/GiftGrabCardViewModel.h"
#include "source/Features/GiftGrab/Table/GiftGrabHitBlockerOverlayViewModel.h"
#include "source/Features/GiftGrab/Table/GiftGrabIntroAnimationPlayerViewModel.h"
#include "source/Features/GiftGrab/Table/GiftGrabViewModel.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::EventProxy;
using Morvent::MessageRouter;
using Morvent::UIManager;
using UI = UIStateConstants;

static void GoHome() { The<QuibStateManager>()->RequestStateChange(GameState::Home); }

// Covers the table while it exists. A tap on it ends all waiting that goes through Seconds, and skips the animations.
class GiftGrabTable::Skips : public Engine::Object {
 public:
  Skips() {
    using Message = GiftGrabHitBlockerOverlayViewModel::GiftGrabHitBlockerMessage;
    MessageRouter::AddListener<Message>(Engine::Bind(this, [this](const Message&) { _hasSkipped = true; }));
    UIManager::Instance().ForceState(UI::GIFT_GRAB_HIT_BLOCKER, true);
  }
  ~Skips() override {
    // Checked first, so that the layer is left alone if the overlay is no longer shown.
    if (UIManagerUtils::IsAtUIState(UI::GIFT_GRAB_HIT_BLOCKER)) {
      UIManager::Instance().DisableLayer(UILayerConstants::GIFT_GRAB_HIT_BLOCKER);
    }
  }
  bool HasSkipped() const { return _hasSkipped; }
  // Waits in game time. After a skip it waits only for one frame, so that the cards still move one by one.
  Engine::Wait Seconds(float seconds) const {
    if (_hasSkipped) return Engine::NextFrame();
    // The end is fixed at the call: at time 10, a wait of 0.5 lasts until 10.5 unless a tap comes
    // first. The condition reads this object, which must therefore outlive the wait.
    return Engine::Until(
        [this, end = Engine::Time::Now() + seconds] { return _hasSkipped || Engine::Time::Now() >= end; });
  }

 private:
  bool _hasSkipped = false;
};

GiftGrabTable::GiftGrabTable(GiftGrabViewModel& screen, Engine::Ref<Engine::ClipPlayer> animation,
                             Engine::Ref<GiftGrabAnimationsContainer> clips, Cards cards)
    : _facade(The<GiftGrabFacade>()),
      _screen(screen),
      _animation(std::move(animation)),
      _clips(std::move(clips)),
      _cards(std::move(cards)) {
  _facade->OnCardSelected.Add(Engine::Bind<&GiftGrabTable::HandleCardSelected>(this));
  // Run waits until a state is named, so nothing plays before Start is called.
  EventProxy::StartCoroutine(Run());
}

// ---- Changing the state

Engine::Routine GiftGrabTable::Run() {
  while (true) {
    co_await Engine::Until([this] { return _next != nullptr; });
    _state = std::exchange(_next, nullptr);
    _running = EventProxy::StartCoroutine((this->*_state)());
    co_await _running;  // the state has ended, or ChangeState has stopped it
  }
}

// The new state does not start here: Run starts it once the old routine has stopped, and finds it
// in _next. The cards stay locked until SelectCard frees them again.
void GiftGrabTable::ChangeState(State state) {
  _next = state;
  for (const auto& card : _cards) card->SetSelectionEnabled(false);
  EventProxy::StopCoroutine(_running);
}

void GiftGrabTable::Start() {
  using enum EGiftGrabState;
  const GiftGrabStatus& status = *_facade->CurrentStatus();
  const std::vector<int32_t>& picked = status.CardsChosenAtCurrentStage;
  // The intro is for an untouched run: no state has run on this table yet, and the first stage
  // waits with no card picked. After a failure _state is already set, so Start goes straight to
  // the restored table.
  const bool isNew = !_state && status.CurrentState == WAITING_HIT && _screen->IsFirstStage && picked.empty();
  if (isNew) return ChangeState(&GiftGrabTable::Intro);
  ShowEndOf(_clips->MainIn);
  for (const auto& card : _cards) {
    card->WasSelected = card->CardRevealed = false;
    card->PlayIdleAnimation();
  }
  // Cards already picked at the current stage were busts, since a prize leads on to the next
  // stage. The indices come from the status, so they are checked against the cards.
  for (const int32_t index : picked) {
    if (CollectionExtensions::ContainsIndex(_cards, index)) _cards[size_t(index)]->ShowPickedBust();
  }
  ChangeState(status.CurrentState == BUSTED          ? &GiftGrabTable::BustCard
              : status.CurrentState == WAITING_CLAIM ? &GiftGrabTable::SummaryReward
                                                     : &GiftGrabTable::SelectCard);
}

void GiftGrabTable::StartNewRun() {
  // A skip in the last run may have left this set; the old cards would then all leave at once.
  _isHurried = false;
  ChangeState(&GiftGrabTable::ClearCards);
}

// ---- Clips

void GiftGrabTable::PlayClip(Engine::Ref<Engine::Clip> clip) {
  if (!_animation || !clip) return;
  _animation->Clip = clip;
  _animation->Play();
}

void GiftGrabTable::ShowEndOf(Engine::Ref<Engine::Clip> clip) {
  PlayClip(clip);
  if (_animation && clip) _animation->Step(clip->Length);
}

// After a skip the clip jumps to its last frame.
Engine::Routine GiftGrabTable::PlayToItsEnd(Engine::Ref<Engine::Clip> clip, const Skips* skips) {
  if (!_animation || !clip) co_return;
  PlayClip(clip);
  // A player that is switched off also ends the wait, so the state can't hang on a clip that no
  // longer advances. The caller must pass skips, as it is read without a null check.
  co_await Engine::Until(
      [this, skips] { return skips->HasSkipped() || !_animation->IsPlaying() || !_animation->IsActiveAndEnabled(); });
  if (_animation->IsPlaying()) _animation->Step(clip->Length);
}

// ---- Dealing the cards

Engine::Routine GiftGrabTable::Intro() {
  using Player = GiftGrabIntroAnimationPlayerViewModel;
  _screen->IsPlayingIntroAnimation = true;
  const Engine::Finally end(Engine::Bind(this, [this] { _screen->IsPlayingIntroAnimation = false; }));
  const Skips skips;
  PlayClip(_clips->MainUIHidden);
  MessageRouter::RaiseMessage(Player::IntroAnimationPlayMessage());
  co_await skips.Seconds(_clips->MainUIAnimationDelay);
  co_await PlayToItsEnd(_clips->MainIn, &skips);
  // The clip of the screen has already jumped to its end; this message lets the camera and the
  // characters follow.
  if (skips.HasSkipped()) MessageRouter::RaiseMessage(Player::IntroAnimationSkipMessage());
  _screen->UpdateNextJackpotLabels();
  ChangeState(&GiftGrabTable::DealCards);
}

Engine::Routine GiftGrabTable::DealCards() {
  for (const auto& card : _cards) card->WasSelected = card->CardRevealed = false;
  {
    // The block removes the overlay once the last card is dealt. The pause after it does not go
    // through skips and keeps its full length.
    const Skips skips;
    for (const auto& card : _cards) {
      card->PlayDealAnimation();
      co_await skips.Seconds(_clips->DealCardTimeInterval);
    }
  }
  co_await Engine::Seconds(_clips->WaitTimeAfterDealtCards);
  ChangeState(&GiftGrabTable::SelectCard);
}

// ---- Picking a card

bool GiftGrabTable::IsWaitingForPick() const { return _state == &GiftGrabTable::SelectCard && !_next; }

void GiftGrabTable::SetAutoplay(bool isAutoplay) {
  _isAutoplay = isAutoplay;
  // Starting the state again applies the new mode at once. In other states the flag is just
  // stored, and the next SelectCard reads it.
  if (IsWaitingForPick()) ChangeState(&GiftGrabTable::SelectCard);
}

Engine::Routine GiftGrabTable::SelectCard() {
  Engine::Time::SetScale(_isAutoplay ? GiftGrabConstants::AUTOPLAY_TIMESCALE : GiftGrabConstants::GIFT_GRAB_TIMESCALE);
  Cards free;
  // Cards with WasSelected stay out, so after a paid bust the stage goes on with the remaining
  // ones. In autoplay the free cards are locked, too.
  for (const auto& card : _cards) {
    if (card->WasSelected) continue;
    card->SetSelectionEnabled(!_isAutoplay);
    card->PlayIdleAnimation();
    free.push_back(card);
  }
  if (!_isAutoplay || free.empty()) co_return;
  // By the next frame Run has stored the handle of this routine in _running, which ChangeState
  // stops when the pick arrives.
  co_await Engine::NextFrame();
  free[size_t(Engine::Random::Range(0, int32_t(free.size())))]->Pick();
}

void GiftGrabTable::HandleCardSelected(const GiftGrabCardContext& card) {
  // A second pick in the same frame finds _next set and is dropped, so one card is sent to the
  // server.
  if (!IsWaitingForPick()) return;
  _card = card;
  ChangeState(&GiftGrabTable::RevealCard);
}

// The routine ends with the request, but RevealCard stays the state until HandleHit or
// HandleFailure names another. Until then no other card is accepted.
Engine::Routine GiftGrabTable::RevealCard() {
  co_await _cards[size_t(_card->CardPosition)]->EndOfAnimation();
  _facade->RequestCardHit(_card->CardPosition, _card->InstanceId, Engine::Bind<&GiftGrabTable::HandleHit>(this),
                          MakeFailureHandler());
}

void GiftGrabTable::HandleHit(const GiftGrabHit& hit) {
  _hit = hit;
  // Comes before the change of state, because the following states read the next stage, the end of
  // the game and the price of a bust from the screen.
  _screen->AddResult(hit);
  ChangeState(hit.HitResult == EHitResult::PRIZE ? &GiftGrabTable::RewardCard : &GiftGrabTable::BustCard);
}

// ---- After a gift

// The popup closes itself after its clip.
Engine::Routine GiftGrabTable::RewardCard() {
  const Skips skips;
  co_await _cards[size_t(_card->CardPosition)]->EndOfAnimation();
  UIManager::Instance().ForceState(GiftGrabStates::GIFT_GRAB_PRIZE, *_hit);
  co_await Engine::Until([] { return !UIManagerUtils::IsAtUIState(GiftGrabStates::GIFT_GRAB_PRIZE); });
  ChangeState(&GiftGrabTable::TurnCards);
}

Engine::Routine GiftGrabTable::TurnCards() {
  const Skips skips;
  for (const auto& card : _cards) {
    if (card->WasSelected) continue;
    card->PlayTurnAnimation();
    co_await skips.Seconds(_clips->TurnCardTimeInterval);
  }
  // Remembered for ClearCards, which then lets the cards leave without any interval between them.
  _isHurried = skips.HasSkipped();
  co_await Engine::Seconds(_clips->WaitTimeAfterCardsTurned);
  ChangeState(_screen->IsGameOver() ? &GiftGrabTable::SummaryReward : &GiftGrabTable::ClearCards);
}

Engine::Routine GiftGrabTable::ClearCards() {
  const Skips skips;
  for (const auto& card : _cards) {
    if (!card->IsOnTable()) continue;
    card->PlayLeaveAnimation();
    if (!_isHurried) co_await skips.Seconds(_clips->CardLeavingTimeInterval);
  }
  co_await Engine::Seconds(_clips->WaitTimeAfterCardsLeft);
  ChangeState(&GiftGrabTable::UpdateStage);
}

Engine::Routine GiftGrabTable::UpdateStage() {
  // Must come after ClearCards, as it gives the cards their new data, and before the test below,
  // which reads the new stage.
  _screen->UpdateNextStage();
  if (_screen->IsCurrentStageJackpotOrSuperJackpot) {
    _screen->PlayJackpotAnimation = true;
    const Engine::Finally end(Engine::Bind(this, [this] { _screen->PlayJackpotAnimation = false; }));
    const Skips skips;
    co_await PlayToItsEnd(_clips->JackpotIn, &skips);
  }
  ChangeState(&GiftGrabTable::DealCards);
}

// ---- After a bust

Engine::Routine GiftGrabTable::BustCard() {
  // BustCard can be entered while the faster autoplay scale is set, so the normal one is restored.
  // The state then stays until Recover or GiveUp is called.
  Engine::Time::SetScale(GiftGrabConstants::GIFT_GRAB_TIMESCALE);
  const Skips skips;
  for (const auto& card : _cards) {
    if (card->WasSelected) co_await card->EndOfAnimation();
  }
  UIManager::Instance().ForceState(GiftGrabStates::GIFT_GRAB_BUST, _screen->RecoveryItem());
  co_await PlayToItsEnd(_clips->LootHolderIn, &skips);
}

void GiftGrabTable::Recover() {
  // The lock is kept inside the callback, so it lasts as long as the callback does.
  const auto recovered = [this, lock = UIManagerUtils::Lock(true)] { HandleRecovery(); };
  _facade->RequestRecoverFromBust(_facade->CurrentStatus()->InstanceId, Engine::Bind(this, recovered),
                                  MakeFailureHandler());
}
void GiftGrabTable::HandleRecovery() {
  // The status and the screen leave the bust before SelectCard starts. WasSelected is not reset,
  // so the bust card can't be picked again.
  _facade->CurrentStatus()->UpdateState(EGiftGrabState::WAITING_HIT);
  _screen->IsInBustState = false;
  UIManager::Instance().DisableLayer(UILayerConstants::GIFT_GRAB_BUST);
  PlayClip(_clips->LootHolderOut);
  ChangeState(&GiftGrabTable::SelectCard);
}

void GiftGrabTable::GiveUp() {
  const auto left = [lock = UIManagerUtils::Lock(true)](const GiftGrabFacade::Drops&) { GoHome(); };
  _facade->RequestExit(Engine::Bind(this, left), MakeFailureHandler());
}

// ---- The end of a run

void GiftGrabTable::LeaveWithLoot() { ChangeState(&GiftGrabTable::SummaryReward); }

// Serves both a run that ends now and one that Start finds waiting for its claim; the exit request
// yields the loot in either case. The co_return makes this function a routine, as it awaits
// nothing.
Engine::Routine GiftGrabTable::SummaryReward() {
  Engine::Time::SetScale(GiftGrabConstants::GIFT_GRAB_TIMESCALE);
  _screen->TurnOffAutoplay();
  const auto ended = [this, lock = UIManagerUtils::Lock(true)](const auto& loot) { HandleLoot(loot); };
  _facade->RequestExit(Engine::Bind(this, ended), MakeFailureHandler());
  co_return;
}
void GiftGrabTable::HandleLoot(const GiftGrabFacade::Drops& loot) {
  _facade->CurrentStatus()->UpdateState(EGiftGrabState::WAITING_CLAIM);
  UIManager::Instance().ForceState(GiftGrabStates::GIFT_GRAB_SUMMARY, loot);
}

// ---- Failures

GiftGrabFacade::Failed GiftGrabTable::MakeFailureHandler() { return Engine::Bind<&GiftGrabTable::HandleFailure>(this); }

// If the server has another state of the run, the game continues from there. Entering a run that has already begun is
// free.
void GiftGrabTable::HandleFailure(const ServerError* error) {
  using enum Client::TECustomErrorType;
  // A missing error counts as SUCCESS, which is none of the three codes below, so it leads Home
  // like other failures.
  const auto code = error ? error->ServerErrorType : SUCCESS;
  const bool isElsewhere =
      code == ERROR_GIFT_GRAB_BUSTED || code == ERROR_GIFT_GRAB_WAITING_CLAIM || code == ERROR_GIFT_GRAB_WAITING_HIT;
  if (!isElsewhere) return GoHome();
  // ShowRun must come first, since it loads the new status and the stage that Start uses to choose
  // a state. If this request fails as well, the player goes Home and nothing is tried again.
  const auto continueRun = [this, lock = UIManagerUtils::Lock(true)](const GiftGrabFacade::Status&) {
    _screen->ShowRun();
    Start();
  };
  _facade->RequestEnterGiftGrab(Engine::Bind(this, continueRun), [](const ServerError*) { GoHome(); });
}

}  // namespace Quib
