#include "framework/Messaging/Unused/SetAnimatorParameterOnMessage.h"

namespace Morvent {

DESCRIBE(SetAnimatorBoolOnStringMessage, Engine::Component, Message, ParameterToSet, ValueToSet, GetValueFromMessage);
DESCRIBE(SetAnimatorFloatOnStringMessage, Engine::Component, Message, ParameterToSet, ValueToSet, GetValueFromMessage);
DESCRIBE(SetAnimatorIntOnStringMessage, Engine::Component, Message, ParameterToSet, ValueToSet, GetValueFromMessage);
DESCRIBE(SetAnimatorTriggerOnStringMessage, Engine::Component, Message, ParameterToSet, ValueToSet,
         GetValueFromMessage);

}  // namespace Morvent
