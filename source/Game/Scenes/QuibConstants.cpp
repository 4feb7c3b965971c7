#include "source/Game/Scenes/QuibConstants.h"

#include "engine/device/Device.h"

namespace Quib {

std::string QuibConstants::LanguagesDataFile() { return Engine::Device().DataFolder + "/LanguagesDataFile.csv"; }

}  // namespace Quib
