#include "source/Features/LiveOps/Merchandising/InterstitialSlotViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Animation/Play.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(InterstitialViewModel, MerchandisingViewModel, Close);
DESCRIBE(InterstitialSlotViewModel, ViewModel);

static void Confirm(const Merchandising& popup) { The<LiveOpsEventFacade>()->ConfirmInterstitialAppearance(popup); }

// The queue continues a frame later, when this popup has closed.
static void Close() {
  const auto queue = The<QueueService>();
  queue->IgnoreNextTrigger();
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::INTERSTITIAL_POPUP_LAYER);
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&QueueService::TryExecute>(queue.Get()));
}

// ---- The banner

void InterstitialViewModel::HandleClick() {
  if (IsHidden()) return;
  MerchandisingViewModel::HandleClick();
  if (IsShown()) Hide();  // the link may have closed the banner already
}
void InterstitialViewModel::Hide() {
  if (IsHidden()) return;
  MerchandisingViewModel::Hide();
  StartRoutine(Leave());
}
Engine::Routine InterstitialViewModel::Leave() {
  co_await Play(Owner().Find<Engine::Animator>(), "out", "Out");
  Quib::Close();
}
void InterstitialViewModel::OnHide() {
  if (const auto* popup = dynamic_cast<const Interstitial*>(_merchandising.get())) Confirm(*popup);
  MerchandisingViewModel::OnHide();
}

// ---- The banner's place

void InterstitialSlotViewModel::OnShow() {
  ViewModel::OnShow();
  const auto [popup, asset] = The<LiveOpsEventFacade>()->GetNextLoadedInterstitial();
  const auto model = asset ? asset->Asset().As<Engine::SceneObject>() : nullptr;
  if (model) _banner = Engine::Copy(model, &Owner()).Find<InterstitialViewModel>();
  if (_banner) {
    _banner->SetData(popup);
    return _banner->OnShow();
  }
  if (popup) Confirm(*popup);  // a popup that can't be shown counts as seen, otherwise it would block the others
  Morvent::EventProxy::InvokeNextFrame(&Quib::Close);
}
void InterstitialSlotViewModel::OnHide() {
  if (_banner) {
    _banner->OnHide();
    Engine::Destroy(_banner->Owner());
  }
  ViewModel::OnHide();
}

}  // namespace Quib
