#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "framework/Collections/AutoDictionary.h"

namespace Morvent {

// Reuses arrays of the same length, the last one freed first. Main thread only.
template <class T>
class ArrayPool {
 public:
  [[nodiscard]] static std::vector<T> Get(int32_t size) {  // a reused array still contains its old values
    auto& idle = Buffers.Get(size);
    if (idle.empty()) return std::vector<T>(size_t(size));
    std::vector<T> buffer = std::move(idle.back());
    idle.pop_back();
    return buffer;
  }
  static void Free(std::vector<T>&& buffer) {
    if (!buffer.empty()) Buffers.Get(int32_t(buffer.size())).push_back(std::move(buffer));
  }

 private:
  inline static AutoDictionary<int32_t, std::vector<std::vector<T>>> Buffers;
};

}  // namespace Morvent
