#include "source/Common/Environment/EnvironmentInfo.h"

#include "source/Common/Util/StringUtils.h"

namespace Quib {

// Removes line endings, which aren't part of an address or a name.
static std::string WithoutLineEnds(std::string text) {
  std::erase_if(text, [](char c) { return c == '\r' || c == '\n'; });
  return text;
}

EnvironmentInfo::EnvironmentInfo(std::string endpoint, std::string cheatEndpoint, std::string name, std::string prefix)
    : EnvironmentApiEndpoint(WithoutLineEnds(std::move(endpoint))),
      EnvironmentCheatApiEndpoint(WithoutLineEnds(std::move(cheatEndpoint))),
      EnvironmentName(WithoutLineEnds(std::move(name))),
      EnvironmentPrefix(WithoutLineEnds(std::move(prefix))) {}

std::string EnvironmentInfo::ToString() const {
  return StringUtils::TryFormat(
      "EnvironmentInfo [EnvironmentName={0}, EnvironmentPrefix={1}, EnvironmentApiEndpoint={2}, "
      "EnvironmentCheatApiEndpoint={3}]",
      EnvironmentName, EnvironmentPrefix, EnvironmentApiEndpoint, EnvironmentCheatApiEndpoint);
}

}  // namespace Quib
