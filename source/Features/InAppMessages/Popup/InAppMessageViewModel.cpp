#include "source/Features/InAppMessages/Popup/InAppMessageViewModel.h"

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Downloads/DownloadableAssetSystem.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(InAppMessageViewModel, ViewModel, BackgroundImage, Title, Description, ButtonText, BackgroundColor1,
         BackgroundColor2, ShowInAppMessagePopup, ShowInAppMessageInterstitial, Close, OpenDeepLink);

static constexpr int32_t _layer = 1;

void InAppMessageViewModel::SetData(const Engine::Any& data) { _message = data.TryShare<InAppMessageData>(); }

void InAppMessageViewModel::OnShow() {
  ViewModel::OnShow();
  if (!_message) return;
  DownloadableAssetHelper::Clear(_download);
  const std::string& picture = _message->BackgroundImageUrl;
  if (picture.empty()) return Reveal({});
  const auto show = [this](const DownloadableAssetRef<Texture>& loaded) { Reveal(loaded->Asset()); };
  _download = DownloadableAssetSystem::Instance().LoadAsset<Texture>(
      picture, DownloadableAssetConversion::ToTexture2D(), Engine::Bind(this, show),
      Engine::Bind(this, [this] { Reveal({}); }));
}

void InAppMessageViewModel::OnHide() {
  DownloadableAssetHelper::Clear(_download);
  ShowInAppMessagePopup = ShowInAppMessageInterstitial = false;
  BackgroundImage = RawImageBindingSetup::Off;
  ViewModel::OnHide();
}

void InAppMessageViewModel::Reveal(const Texture& picture) {
  if (!IsShown() || !_message) return;
  if (_message->IsFullscreen && picture) {  // such a picture contains the texts; without it they are shown
    ShowInAppMessageInterstitial = true;
  } else {
    ShowInAppMessagePopup = true;
    Title = _message->TitleLocKey;
    Description = _message->DescriptionLocKey;
    ButtonText = _message->ButtonLocKey;
    BackgroundColor1 = Engine::ParseColor(_message->BackgroundColor1).value_or(Engine::Color(0, 0, 1, 1));
    BackgroundColor2 = Engine::ParseColor(_message->BackgroundColor2).value_or(Engine::Color(1, 0, 0, 1));
  }
  if (picture) BackgroundImage = RawImageBindingSetup{ERawImageBindingState::On, picture};
  The<InAppMessageService>()->RegisterImpression(*_message);
}

// ---- Buttons

void InAppMessageViewModel::RegisterAction(const std::string& buttonId, const char* buttonCategory) {
  _message->Action.ButtonId = _message->Action.ButtonName = buttonId;
  _message->Action.ButtonCategory = buttonCategory;
  The<InAppMessageService>()->RegisterAction(*_message);
}

void InAppMessageViewModel::Close() {
  if (_message) RegisterAction("close", "dismiss");
  Morvent::UIManager::Instance().DisableLayer(_layer);
}

void InAppMessageViewModel::OpenDeepLink() {
  if (!_message) return;
  const auto message = _message;
  RegisterAction(message->ButtonLocKey, "deeplink");
  Morvent::UIManager::Instance().DisableLayer(_layer);
  DeepLinkManager::Instance().OpenInternalLink(message->DeepLinkAction.empty() ? message->DeepLink
                                                                               : message->DeepLinkAction);
}

}  // namespace Quib
