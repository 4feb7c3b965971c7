#pragma once

#include "engine/core/Error.h"

namespace Quib::Client {

struct PlatformException : Engine::Error {
  using Error::Error;
};
struct MissingAccessTokenException : PlatformException {
  using PlatformException::PlatformException;
};
struct PlatformSetupException : PlatformException {
  using PlatformException::PlatformException;
};

}  // namespace Quib::Client
