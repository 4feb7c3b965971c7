#include "engine/device/Device.h"
#include "sdk/core/Packages.h"
#include "sdk/helpshiftx/HelpshiftBrowserIntegration.h"
#include "sdk/helpshiftx/HelpshiftService.h"

namespace Kestrix::HelpshiftX {

struct HelpshiftXPackage {
  static void Init() {
    using CustomerSupport::ICustomerSupportService;
    if (Engine::Device().Platform == Engine::Platform::Web) {
      KestrixServiceFactory::Make<HelpshiftBrowserIntegration, ICustomerSupportService>();
    } else {
      KestrixServiceFactory::Make<HelpshiftService, ICustomerSupportService>();
    }
  }
};
static const Packages::Entry<HelpshiftXPackage> _entry(140, "com.brisomi.sdk.helpshiftx", "helpshiftx", "10.3.1-1.1.0");

}  // namespace Kestrix::HelpshiftX
