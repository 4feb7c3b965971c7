#include "source/Game/Links/DeepLinkUrl.h"

#include "engine/core/Text.h"

namespace Quib {
namespace {

// Reads "a=b;c='d&e'"; quoted text keeps its quotes. False: the text is malformed.
bool ReadQuery(std::string_view text, std::map<std::string, std::string>& query) {
  std::string key, value;
  bool readsKey = true;
  auto store = [&] {
    if (key.empty()) return false;
    query[std::exchange(key, {})] = std::exchange(value, {});
    return readsKey = true;
  };
  for (size_t i = 0; i < text.size(); ++i) {
    std::string& part = readsKey ? key : value;
    const char letter = text[i];
    if (letter == '&' || letter == ';') {
      if (!store()) return false;
    } else if (letter == '=') {
      if (key.empty()) return false;
      readsKey = false;
    } else if (letter == '"' || letter == '\'') {
      const size_t end = text.find(letter, i + 1);
      if (key.empty() || !value.empty() || end == std::string_view::npos) return false;
      part += text.substr(i, end + 1 - i);
      i = end;
    } else {
      part += letter;
    }
  }
  return store();
}

// Cuts the text at the first such letter, and returns what follows the letter.
std::string_view CutFrom(std::string_view& text, char letter) {
  const size_t place = text.find(letter);
  if (place == std::string_view::npos) return {};
  const std::string_view rest = text.substr(place + 1);
  text = text.substr(0, place);
  return rest;
}

}  // namespace

DeepLinkUrl DeepLinkUrl::Parse(const std::string& link) {
  DeepLinkUrl url;
  url.RawLink = link;
  std::string_view rest = link;
  const std::string_view fragment = CutFrom(rest, '#');
  const std::string_view query = CutFrom(rest, '?');
  const size_t scheme = rest.find(BaseAppUri);
  if (scheme == std::string_view::npos) return url;
  url.Fragment = fragment;
  if (!ReadQuery(query, url.Query)) url.Query.clear();
  rest.remove_prefix(scheme + std::string_view(BaseAppUri).size());
  while (!rest.empty()) {
    const std::string_view next = CutFrom(rest, '/');
    if (!rest.empty()) url.Path.emplace_back(rest);
    rest = next;
  }
  if (url.Path.empty()) return url;
  url.Host = std::move(url.Path.front());
  url.Path.erase(url.Path.begin());
  return url;
}

std::string DeepLinkUrl::FirstPart() const { return Path.empty() ? "" : Engine::ToLower(Path.front()); }

std::string DeepLinkUrl::Parameter(const std::string& key) const {
  const auto known = Query.find(key);
  return known == Query.end() ? "" : known->second;
}

}  // namespace Quib
