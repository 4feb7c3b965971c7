#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "engine/core/Type.h"

namespace Quib {

// The binary format of whole objects in stored files.
//
// Numbers, texts, lists, maps and described records can be written and read. Lists are returned as ValueList (bytes as
// Bytes), maps as ValueMap, or as OrderedMap<Any, Any> if their keys aren't texts, and enumerations as numbers. FromAny
// converts them to the reader's types.
struct BinaryObjects {
  static Engine::Bytes Write(const Engine::Any& root);
  static Engine::Any Read(std::span<const uint8_t> bytes);  // one object, not what follows; throws SerializationError
};

// Sets the name of a described record in the stored files. Only records with such a name are written, or created when a
// file names them. Write this in the record's .cpp, after its DESCRIBE:
//   static const StoredClass _stored(std::type_identity<SynergyData>(), "Morvent.Quib.Synergy.SynergyData");
struct StoredClass {
  template <class T>
  StoredClass(std::type_identity<T>, std::string_view name)
      : Name(name),
        Type(&T::OwnType),
        Make([](const Engine::Any& members) { return Engine::Any(Engine::FromAny<T>(members)); }) {
    Add();
  }
  StoredClass(const StoredClass&) = delete;

  static const StoredClass* Find(std::string_view name);
  static const StoredClass* Find(const Engine::Type* type);

  std::string_view Name;
  const Engine::Type* Type;
  Engine::Any (*Make)(const Engine::Any& members);

 private:
  void Add();
};

}  // namespace Quib
