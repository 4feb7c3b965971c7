#pragma once

#include <string>
#include <string_view>

#include "engine/core/Type.h"

namespace Morvent {

// The name of a class in authored data. It may have a namespace and, after a comma, the library that contains the
// class.
class ClassTypeRef {
 public:
  ClassTypeRef() = default;
  explicit ClassTypeRef(std::string_view className) : _type(Find(className)), _classRef(GetClassRef(_type)) {}
  ClassTypeRef(const Engine::Type* type) : _type(type), _classRef(GetClassRef(type)) {}

  const Engine::Type* Type() const { return _type; }
  void SetType(const Engine::Type* type) { *this = type; }
  static std::string GetClassRef(const Engine::Type* type) { return type ? type->FullName() : ""; }
  operator const Engine::Type*() const { return _type; }
  explicit operator std::string() const { return _classRef; }
  std::string ToString() const { return _type ? _type->FullName() : "(None)"; }

  void HandleLoaded();

 private:
  static const Engine::Type* Find(std::string_view className);

  const Engine::Type* _type = nullptr;
  std::string _classRef;

 public:
  RECORD(ClassTypeRef)
};

}  // namespace Morvent
