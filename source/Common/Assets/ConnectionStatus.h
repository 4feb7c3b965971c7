#pragma once

namespace Quib {

struct ConnectionStatus {
  static bool HasConnection();  // of any kind
};

}  // namespace Quib
