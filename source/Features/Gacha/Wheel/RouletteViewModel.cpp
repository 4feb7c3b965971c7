#include "source/Features/Gacha/Wheel/RouletteViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Sound/SoundPlayer.h"
#include "source/Common/Util/WaitForMessage.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaImpl.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/Gacha/WedgeDropFeedbackConfig.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(RouletteViewModel, InitializableViewModel, GachaBehaviour, Wedges, TitleKey, DescriptionKey, OnSpinEnd,
         PrizeShakeEnter);

using Morvent::MessageRouter;
using Morvent::UIManager;
using enum GachaFacade::ESpinStatus;

static constexpr float _maxSeconds = 10;  // the longest wait for a clip or popup that may never report its end

void RouletteViewModel::Initialize() {
  _sounds = Owner().Find<SoundPlayer>();
  using Self = RouletteViewModel;
  ListenWhileShown<&Self::HandleSpin, &Self::HandleResults, &Self::HandleSkip>(this);
}

void RouletteViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto wheels = The<GachaFacade>();
  wheels->SkipPendingDropFeedbacks();  // prizes that came while the screen was hidden aren't shown
  if (const auto& wheel = wheels->CurrentGacha()) Wedges = wheel->GachaWedges();
  if (const auto look = wheels->GetGachaImplByTag(wheels->CurrentGachaTag())) {
    TitleKey = look->TitleKey;
    DescriptionKey = look->DescriptionKey;
  }
}

void RouletteViewModel::OnHide() {
  StopRoutine(_revealing);
  _isStill = true;
  _lock = nullptr;
  if (UIManagerUtils::IsAtUIState(GachaStates::GACHA_DROPS_ANIMATIONS)) {
    UIManager::Instance().DisableLayer(UILayerConstants::GACHA_DROPS_ANIMATIONS);
  }
  InitializableViewModel::OnHide();
}

// ---- The wheel turns

void RouletteViewModel::Order(GachaFacade::ESpinStatus status, int32_t wedge, std::vector<EGachaBehavior> endings) {
  _isStill = false;
  GachaBehaviour = RouletteBehavior{status, wedge, std::move(endings), int32_t(Wedges.Value().size())};
}

Engine::Routine RouletteViewModel::StopAt(int32_t wedge, std::vector<EGachaBehavior> endings) {
  Order(Spinning);  // the wheel may have stopped for the previous prize
  Order(Ready, wedge, std::move(endings));
  co_await UntilStill();
}
Engine::Routine RouletteViewModel::UntilStill() {
  const double end = Engine::Time::Now() + _maxSeconds;
  co_await Engine::Until([this, end] { return _isStill || Engine::Time::Now() > end; });
}

void RouletteViewModel::HandleSpin(const GachaSpinMessage& message) {
  if (!message.Spinned) return;
  _lock = The<GachaFacade>()->LockGacha();
  Order(Spinning);
}

void RouletteViewModel::HandleResults(const GachaResultsMessage& message) {
  if (!_lock) return;
  StopRoutine(_revealing);
  _revealing = StartRoutine(message.Success ? Reveal() : Fail());
}

Engine::Routine RouletteViewModel::Fail() {
  co_await StopAt(0, {});
  _lock = nullptr;
  MessageRouter::RaiseMessage(GachaDropFeedbackFailed());
}

// ---- Its prizes

// After several spins the wheel stops only for jackpots; the other prizes are shown while it turns. At the end it slows
// down and stops while the player reads what they have won.
Engine::Routine RouletteViewModel::Reveal() {
  const auto wheels = The<GachaFacade>();
  const auto result = wheels->LatestGachaResult();
  while (const Drop drop = wheels->GetNextPendingDropFeedback()) {
    _feedback = wheels->GetDropFeedbackConfig(*drop);
    if (!result->IsMultiSpin() || drop->IsJackpot) {
      co_await StopAt(drop->Index, _feedback ? _feedback->GachaBehavior : std::vector<EGachaBehavior>());
    } else {
      Order(Spinning);
    }
    co_await ShowPrize(drop);
    wheels->RemoveNextPendingDropFeedback();
  }
  _feedback = nullptr;
  MessageRouter::RaiseMessage(GachaDropFeedbackFinished());
  if (!_isStill) co_await StopAt(0, {});
  _lock = nullptr;
}

static bool HasReveal(GameItemType type) {
  return type == GameItemType::CharacterPiece || type == GameItemType::Material || type == GameItemType::GadgetDrop;
}

Engine::Routine RouletteViewModel::ShowPrize(Drop drop) {
  if (The<GachaFacade>()->LatestGachaResult()->IsMultiSpin() &&
      !UIManagerUtils::IsAtUIState(GachaStates::GACHA_DROPS_ANIMATIONS)) {
    UIManager::Instance().ChangeState(GachaStates::GACHA_DROPS_ANIMATIONS);
  }
  const std::string popup = _feedback && !HasReveal(drop->ItemType) ? _feedback->DropRewardState : "";
  if (!popup.empty()) {
    UIManager::Instance().ChangeState(popup);
    const double end = Engine::Time::Now() + _maxSeconds;
    co_await Engine::Until([=] { return !UIManagerUtils::IsAtUIState(popup) || Engine::Time::Now() > end; });
  } else {
    const WaitForMessage<GachaAnimationEndMessage> end(_maxSeconds);
    MessageRouter::RaiseMessage(OnGachaDropSpinEnd{drop});
    co_await end;
  }
}

void RouletteViewModel::PrizeShakeEnter() {
  if (_feedback && _sounds && !_feedback->StingToPlay.empty()) _sounds->Play2DSound(_feedback->StingToPlay);
}

void RouletteViewModel::HandleSkip(const SkipRewardAnimationMessage& message) {
  if (!message.SkipAll || !_lock) return;
  StopRoutine(_revealing);
  if (_sounds) _sounds->StopSound();  // a jackpot's wheel would tick on
  _isStill = false;
  _revealing = StartRoutine(EndAt(message.LastWedgeIndex));
}

Engine::Routine RouletteViewModel::EndAt(int32_t wedge) {
  if (!_isStill) Order(Skip, wedge);
  co_await UntilStill();
  _lock = nullptr;
  MessageRouter::RaiseMessage(GachaDropFeedbackFinished());
}

}  // namespace Quib
