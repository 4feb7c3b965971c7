#include "framework/Messaging/Unused/MessageDispatcherOnCollision.h"

namespace Morvent {

DESCRIBE(StringMessageDispatcherOnCollision, Engine::Component, MessageOnCollisionEnter, MessageOnCollisionExit,
         MessageOnTriggerEnter, MessageOnTriggerExit, CollisionLayerMask);
DESCRIBE(StringMessageDispatcherOnCollisionWithIntParam, Engine::Component, MessageOnCollisionEnter,
         MessageOnCollisionExit, MessageOnTriggerEnter, MessageOnTriggerExit, CollisionLayerMask);
DESCRIBE(StringMessageDispatcherOnCollisionWithStringParam, Engine::Component, MessageOnCollisionEnter,
         MessageOnCollisionExit, MessageOnTriggerEnter, MessageOnTriggerExit, CollisionLayerMask);

}  // namespace Morvent
