#include "source/Common/Util/ExternalUrlsConfiguration.h"

namespace Quib {

DESCRIBE(ExternalUrlsConfiguration, Engine::DataAsset, TermsOfAndConditions, PrivacyPolicy, PlatformStore, Facebook,
         Discord, Instagram, WebPortal, DeleteAccountForm);

}  // namespace Quib
