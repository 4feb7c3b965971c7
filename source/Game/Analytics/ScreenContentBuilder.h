#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Quib {

// Describes what a screen shows, for analytics: ScreenContentBuilder().AddItem("slot", "shop").Build()
class ScreenContentBuilder {
 public:
  ScreenContentBuilder& AddItem(std::string_view type, std::string_view value);
  ScreenContentBuilder& AddMultipleValuesByItem(std::string_view type, const std::vector<std::string>& values);
  std::string Build() const { return _text + "\n]"; }

 private:
  std::string _text;
};

}  // namespace Quib
