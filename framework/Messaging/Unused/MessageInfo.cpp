#include "framework/Messaging/Unused/MessageInfo.h"

namespace Morvent {

DESCRIBE(StringMessageInfo, void, DispatchMessage, MessageToSend);
DESCRIBE(StringMessageInfoWithIntParam, void, DispatchMessage, MessageToSend, Param);
DESCRIBE(StringMessageInfoWithStringParam, void, DispatchMessage, MessageToSend, Param);

}  // namespace Morvent
