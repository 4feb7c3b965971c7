#pragma once

#include <string>

namespace Kestrix {

// The response of a service, or the reason why there is none.
template <class T>
struct GenericResponse {
  T Result = {};
  bool HasError = false;
  bool IsRetrayable = false;  // a later attempt may succeed
  std::string Error = {};
};

}  // namespace Kestrix
