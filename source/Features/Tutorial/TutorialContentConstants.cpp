#include "source/Features/Tutorial/TutorialContentConstants.h"

#include "engine/device/Device.h"

namespace Quib {

using Constants = TutorialContentConstants;

static std::string Below(const std::string& folder) { return folder + "/" + std::string(Constants::InitialDataFolder); }

std::string Constants::StreamingAssetsVersionFolder() { return Below(Engine::Device().ShippedFolder); }
std::string Constants::StreamingAssetsCompressedFolder() { return StreamingAssetsVersionFolder() + "Content/"; }
std::string Constants::PersistentVersionFolder() { return Below(Engine::Device().DataFolder); }
std::string Constants::PersistentContentFolder() { return PersistentVersionFolder() + "Content/"; }

}  // namespace Quib
