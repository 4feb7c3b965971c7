#pragma once

#include <string>
#include <string_view>
#include <typeindex>
#include <variant>
#include <vector>

#include "engine/core/Type.h"

// What a class declares for authoring tools, in addition to its DESCRIBE line. Write each after that line, as a static
// constant:
//   static const BindingTypesAttribute _types(TextBinding::OwnType, {typeid(std::string), typeid(int32_t)});
namespace Quib {

// The value types that a binding accepts. Never checked at run time.
class BindingTypesAttribute {
 public:
  BindingTypesAttribute(const Engine::Type& type, std::vector<std::type_index> types);
  static const std::vector<std::type_index>& Types(const Engine::Type& type);  // of the nearest class that has them
};

// The name that a view model shows to an author.
class BindingModelAttribute {
 public:
  explicit BindingModelAttribute(const Engine::Type& type, std::string_view name = "");
  std::string GetName(const Engine::Type& targetType) const;  // made from the class's name if none was set
  static std::vector<const BindingModelAttribute*> Of(const Engine::Type& type);  // inherited ones too

 private:
  std::string _name;
};

// A function that is described for other purposes, and is never a command, not even in derived classes.
class ExcludeFromBindingAttribute {
 public:
  ExcludeFromBindingAttribute(const Engine::Type& type, std::string_view methodName);
  static bool IsOn(const Engine::Type& type, std::string_view methodName);
};

// The names of what a class passes to the objects below it.
class InjectsAttribute {
 public:
  using Target = std::variant<std::string, const Engine::Type*>;
  explicit InjectsAttribute(const std::vector<Target>& targets);
  const std::vector<std::string> Names;
};

}  // namespace Quib
