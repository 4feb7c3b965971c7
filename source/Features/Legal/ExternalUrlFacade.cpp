#include "source/Features/Legal/ExternalUrlFacade.h"

#include "engine/assets/Resources.h"
#include "engine/device/Device.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

ExternalUrlFacade::ExternalUrlFacade()
    : _externalUrlsConfiguration(Engine::Resources::Load<ExternalUrlsConfiguration>("data/ExternalUrlsConfiguration")) {
}

void ExternalUrlFacade::OpenTermsOfAndConditions() const {
  Engine::OpenAddress(_externalUrlsConfiguration->TermsOfAndConditions);
}
void ExternalUrlFacade::OpenPrivacyPolicy() const { Engine::OpenAddress(_externalUrlsConfiguration->PrivacyPolicy); }
void ExternalUrlFacade::OpenPlatformStore() const {
  Engine::OpenAddress(StringUtils::TryFormat(_externalUrlsConfiguration->PlatformStore, "android"));
}
void ExternalUrlFacade::OpenFacebook() const { Engine::OpenAddress(_externalUrlsConfiguration->Facebook); }
void ExternalUrlFacade::OpenDiscord() const { Engine::OpenAddress(_externalUrlsConfiguration->Discord); }
void ExternalUrlFacade::OpenInstagram() const { Engine::OpenAddress(_externalUrlsConfiguration->Instagram); }
void ExternalUrlFacade::OpenWebPortal() const { Engine::OpenAddress(_externalUrlsConfiguration->WebPortal); }
void ExternalUrlFacade::OpenDeleteAccountForm() const {
  Engine::OpenAddress(_externalUrlsConfiguration->DeleteAccountForm);
}

}  // namespace Quib
