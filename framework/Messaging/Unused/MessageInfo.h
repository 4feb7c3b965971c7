#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Morvent {

// A message defined in a scene. To use it in authored data, derive a described record, like the ones for texts below.
struct BaseMessageInfo {
  bool DispatchMessage = false;  // true: a collision raises it
};
template <class TMessage>
struct MessageInfoNoParam : BaseMessageInfo {
  TMessage MessageToSend{};
};
template <class TMessage, class TParam>
struct MessageInfoWithParam : BaseMessageInfo {
  TMessage MessageToSend{};
  TParam Param{};
};

struct StringMessageInfo : MessageInfoNoParam<std::string> {
  RECORD(StringMessageInfo)
};
struct StringMessageInfoWithIntParam : MessageInfoWithParam<std::string, int32_t> {
  RECORD(StringMessageInfoWithIntParam)
};
struct StringMessageInfoWithStringParam : MessageInfoWithParam<std::string, std::string> {
  RECORD(StringMessageInfoWithStringParam)
};

}  // namespace Morvent
