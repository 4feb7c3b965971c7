#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Morvent {

// A message as a scene sets it. For authored data derive a described record, as those for texts.
struct BaseMessageInfo {
  bool DispatchMessage = false;  // whether a collision raises it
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
