#include "framework/Locator/Singleton.h"

#include <vector>

namespace Morvent {

namespace {
std::vector<void (*)()> _ends;
}

void Singletons::AtEnd(void (*end)()) { _ends.push_back(end); }

void Singletons::End() {
  while (!_ends.empty()) {
    auto end = _ends.back();
    _ends.pop_back();
    end();
  }
}

}  // namespace Morvent
