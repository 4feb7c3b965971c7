#pragma once

#include <string>
#include <string_view>
#include <typeindex>
#include <variant>
#include <vector>

#include "engine/core/Type.h"

// What a class tells authoring tools beside its DESCRIBE line. Each stands behind that line, as a static constant:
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
  std::string GetName(const Engine::Type& targetType) const;  // made of the class's own where none was given
  static std::vector<const BindingModelAttribute*> Of(const Engine::Type& type);  // inherited ones too

 private:
  std::string _name;
};

// An operation that is described for other uses and never is a command, in derived classes neither.
class ExcludeFromBindingAttribute {
 public:
  ExcludeFromBindingAttribute(const Engine::Type& type, std::string_view methodName);
  static bool IsOn(const Engine::Type& type, std::string_view methodName);
};

// The names of what a class hands on to those below it.
class InjectsAttribute {
 public:
  using Target = std::variant<std::string, const Engine::Type*>;
  explicit InjectsAttribute(const std::vector<Target>& targets);
  const std::vector<std::string> Names;
};

}  // namespace Quib
