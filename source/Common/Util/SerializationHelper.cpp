#include "source/Common/Util/SerializationHelper.h"

#include "engine/files/Files.h"

namespace Quib {

Engine::Bytes SerializationHelper::Pack(Engine::Bytes bytes, bool compress) {
  return compress ? Engine::Gzip(bytes) : bytes;
}

Engine::Bytes SerializationHelper::Unpack(const Engine::Bytes& bytes) {
  try {
    return Engine::Gunzip(bytes);
  } catch (const Engine::FormatError& error) {
    throw Engine::FormatError(std::string("Invalid file: ") + error.what());
  }
}

}  // namespace Quib
