#include "source/Common/Assets/ConnectionStatus.h"

#include "engine/device/Device.h"

namespace Quib {

bool ConnectionStatus::HasConnection() { return Engine::Device().Reachability != Engine::Reachability::None; }

}  // namespace Quib
