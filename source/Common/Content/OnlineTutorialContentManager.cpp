#include "source/Common/Content/OnlineTutorialContentManager.h"

#include "engine/device/Device.h"
#include "protocol/content_versions.h"

namespace Quib {

OnlineTutorialContentManager::OnlineTutorialContentManager()
    : OnlineBundleContentManager(Client::TEGameContentType::TUTORIAL, Engine::Device().ShippedFolder,
                                 Engine::Device().DataFolder, nullptr, false) {}

}  // namespace Quib
