#include "source/Common/Util/ClassHelper.h"

#include "engine/files/Crypto.h"

namespace Quib {

int32_t ClassHelper::GetHashCode(const Engine::Type& type) {
  uint32_t hash = 0;
  for (const Engine::Field* field : type.Fields()) {  // their order doesn't matter
    const std::string name = type.FullName() + "." + std::string(field->Name);
    hash ^= Engine::Crc32({name.begin(), name.end()});
  }
  return int32_t(hash);
}

}  // namespace Quib
