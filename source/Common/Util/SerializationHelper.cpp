#include "source/Common/Util/SerializationHelper.h"

#include "source/Common/Content/Compression.h"

namespace Quib {

Engine::Bytes SerializationHelper::Pack(Engine::Bytes bytes, bool compress) {
  return compress ? DefaultCompressionManager().Compress(bytes) : bytes;
}

Engine::Bytes SerializationHelper::Unpack(const Engine::Bytes& bytes) {
  return DefaultCompressionManager().Decompress(bytes);
}

}  // namespace Quib
