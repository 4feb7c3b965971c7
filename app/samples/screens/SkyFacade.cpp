#include "app/samples/screens/SkyFacade.h"

#include <algorithm>
#include <array>

namespace Quib::Samples {

// Builds a name with one syllable per digit.
static std::string NameOf(int32_t number) {
  static constexpr std::array syllables{"ra", "be", "lu", "so", "ni", "ta", "mi", "ko", "le", "va"};
  std::string name;
  for (int32_t place = 1000; place > 0; place /= 10) name += syllables[size_t(number / place % 10)];
  name[0] = char(name[0] - 'a' + 'A');
  return name;
}

SkyFacade::SkyFacade() {
  for (int32_t i = 0; i < 10000; ++i) {
    const int32_t mixed = (i * 7919 + 2614) % 10000;  // gives each number once
    _stars.push_back(std::make_shared<Star>(Star{NameOf(mixed), 4 + i}));
  }
}

void SkyFacade::Wish(const std::shared_ptr<Star>& star) {
  if (!star || std::ranges::find(_wishes, star) != _wishes.end()) return;
  _wishes.push_back(star);
  WishesChanged.Raise();
}

}  // namespace Quib::Samples
