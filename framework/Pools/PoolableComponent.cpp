/*
 * Records whether a pooled object is in use and switches its active state only when that differs.
 */
#include "framework/Pools/PoolableComponent.h"

namespace Morvent {

DESCRIBE(PoolableComponent, Engine::Component);

void PoolableComponent::SetUsing(Engine::SceneObject& object, bool isUsing) {
  object.Require<PoolableComponent>().IsUsing = isUsing;
  if (object.IsActive() != isUsing) object.SetActive(isUsing);
}

}  // namespace Morvent
