#include "engine/core/Object.h"

#include "engine/core/Error.h"
#include "engine/core/Type.h"

namespace Engine {

Object::Object() : _life(std::make_shared<Life>()) { _life->Self = this; }

Object::~Object() { EndLife(); }

const Type& Object::GetType() const { return Type::OfObject(); }

void Object::EndLife() { _life->Now = Life::State::Gone; }

void EndObject::operator()(Object* object) const {
  if (!object) return;
  object->EndLife();
  delete object;
}

void ThrowMissing(const std::type_info& type) {
  throw MissingError("The " + TypeName(type) + " is missing or destroyed.", TypeName(type));
}

void ThrowNoObject(const std::type_info& type) {
  throw InvalidCastError("The object behind this " + TypeName(type) + " doesn't derive from Object.");
}

}  // namespace Engine
