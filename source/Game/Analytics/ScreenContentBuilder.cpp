#include "source/Game/Analytics/ScreenContentBuilder.h"

namespace Quib {

ScreenContentBuilder& ScreenContentBuilder::AddItem(std::string_view type, std::string_view value) {
  _text += _text.empty() ? "[\n" : ",\n";
  _text.append("[type: \"").append(type).append("\", value: \"").append(value).append("\"]");
  return *this;
}

ScreenContentBuilder& ScreenContentBuilder::AddMultipleValuesByItem(std::string_view type,
                                                                    const std::vector<std::string>& values) {
  std::string all;
  for (const std::string& value : values) (all += &value == &values.front() ? "" : ", ") += value;
  return AddItem(type, all);
}

}  // namespace Quib
