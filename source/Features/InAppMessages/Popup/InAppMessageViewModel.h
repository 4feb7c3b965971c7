#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct InAppMessageData;

// A message from the publisher, as a popup or over the whole screen. It appears once its picture has been loaded, or
// has failed to load.
class InAppMessageViewModel : public ViewModel {
 public:
  PropertyBinding<RawImageBindingSetup> BackgroundImage;
  PropertyBinding<std::string> Title, Description, ButtonText;  // keys
  PropertyBinding<Engine::Color> BackgroundColor1, BackgroundColor2;
  PropertyBinding<bool> ShowInAppMessagePopup, ShowInAppMessageInterstitial;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void Close();
  void OpenDeepLink();

 private:
  using Texture = Engine::Ref<Engine::Texture>;

  void Reveal(const Texture& picture);  // no picture: the message has none, or it can't be loaded
  void RegisterAction(const std::string& buttonId, const char* buttonCategory);

  std::shared_ptr<InAppMessageData> _message;
  DownloadableAssetRef<Texture> _download;
  DESCRIBED(InAppMessageViewModel)
};

}  // namespace Quib
