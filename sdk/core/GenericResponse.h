#pragma once

#include <string>

namespace Kestrix {

// What a service has answered, or why it has not.
template <class T>
struct GenericResponse {
  T Result = {};
  bool HasError = false;
  bool IsRetrayable = false;  // the same request may go better later
  std::string Error = {};
};

}  // namespace Kestrix
