#include "engine/ui/Controls.h"

#include <algorithm>

#include "engine/core/Error.h"

namespace Engine {

// Returns the component of a scene object that has the operation, or any other object itself.
static Object* WithOperation(Object& target, const std::string& operation) {
  auto* object = dynamic_cast<SceneObject*>(&target);
  if (!object) return target.GetType().FindOperation(operation) ? &target : nullptr;
  auto components = object->Components();
  auto found = std::ranges::find_if(components, [&operation](const Component* component) {
    return component->GetType().FindOperation(operation) != nullptr;
  });
  return found == components.end() ? nullptr : *found;
}

// Resolves an argument that names an object, if the operation expects one.
static Any ReadArgument(const Any& data, const NamedOperation& operation) {
  // Static, since the function passed to Find can't capture anything.
  static thread_local std::type_index wanted = typeid(void);
  if (operation.Parameters.size() != 1 || !ReferenceReader::Current) return data;
  if (!data.Is<std::string>() && !data.Is<ValueMap>()) return data;
  wanted = operation.Parameters[0];
  const Type* type = Type::Find(wanted);
  const bool isObject = wanted == typeid(SceneObject) || wanted == typeid(Object) ||
                        (type && (type->IsA(Component::OwnType) || type->IsA(DataAsset::OwnType)));
  if (!isObject) return data;
  Object* found = ReferenceReader::Current->Find(data, wanted, [](Object& candidate) {
    if (wanted == typeid(Object)) return true;
    const Type* needed = Type::Find(wanted);
    return needed ? candidate.GetType().IsA(*needed) : std::type_index(typeid(candidate)) == wanted;
  });
  return found ? Any(*found) : Any();
}

AuthoredCalls::Wire AuthoredCalls::Read(const Any& data) {
  if (data.Count() < 2 || data.Count() > 3)
    throw FormatError("A call is [target, operation] or [target, operation, argument].");
  Wire wire;
  wire.Operation = data[1].ToText();
  Ref<Object> named = data[0].As<Object>();
  if (!named && ReferenceReader::Current) {
    named = ReferenceReader::Current->Find(data[0], typeid(Object), [](Object&) { return true; });
    if (!named) return wire;  // the reader has already logged it
  }
  if (!named) throw ArgumentError(data[0].ToText() + " isn't an object.");
  wire.Target = WithOperation(*named, wire.Operation);
  if (!wire.Target) throw ArgumentError(data[0].ToText() + " has no operation " + wire.Operation + ".");
  if (data.Count() == 3) {
    wire.Argument = ReadArgument(data[2], *wire.Target->GetType().FindOperation(wire.Operation));
  }
  return wire;
}

void AuthoredCalls::SetAuthored(const Any& data) {
  _calls.clear();
  std::string problems;
  for (size_t i = 0; i < data.Count(); ++i) {
    try {
      Wire wire = Read(data[i]);
      if (wire.Target) _calls.push_back(std::move(wire));
    } catch (const Error& error) { problems += (problems.empty() ? "" : " ") + std::string(error.what()); }
  }
  if (!problems.empty()) throw FormatError(problems);
}

Any AuthoredCalls::Authored() const {
  ValueList calls;
  for (const Wire& wire : _calls) {
    ValueList call{Any(wire.Target), wire.Operation};
    if (wire.Argument) call.push_back(*wire.Argument);
    calls.emplace_back(std::move(call));
  }
  return calls;
}

void AuthoredCalls::CopyAuthored(const AuthoredCalls& original, const CopyMap& map) {
  _calls = original._calls;
  for (size_t i = 0; i < _calls.size(); ++i) {
    CopyValue(original._calls[i].Target, _calls[i].Target, map);
    if (_calls[i].Argument) CopyValue(*original._calls[i].Argument, *_calls[i].Argument, map);
  }
}

void AuthoredCalls::Call(std::span<const Any> values) const {
  const std::vector<Wire> calls = _calls;  // copied, since a call may change the list
  for (const Wire& wire : calls) {
    if (!wire.Target) continue;
    Object& target = *wire.Target;
    const NamedOperation& operation = *target.GetType().FindOperation(wire.Operation);
    std::vector<Any> arguments(values.begin(), values.end());
    if (wire.Argument) arguments = {*wire.Argument};
    arguments.resize(operation.Parameters.size());
    FrameClock::Guard(TypeName(typeid(target)) + "." + wire.Operation + " failed",
                      [&] { operation.Call(target, arguments); });
  }
}

}  // namespace Engine
