#include "source/Common/Components/TextMeshProHyperlinkOpener.h"

#include <algorithm>
#include <array>

#include "engine/core/Text.h"
#include "engine/device/Bridge.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(TextMeshProHyperlinkOpener, Engine::Component, _openUrlOnClick);

// Texts come from servers and other players, so other kinds of addresses, which could start anything on the device, are
// blocked.
static constexpr std::array<std::string_view, 4> _openedSchemes{"https:", "http:", "mailto:", "market:"};

static void Open(const std::string& address) {
  const std::string lower = Engine::ToLower(address);
  if (std::ranges::any_of(_openedSchemes, [&](std::string_view scheme) { return lower.starts_with(scheme); })) {
    Engine::Bridge::Call("App.OpenAddress", {address});
  } else {
    QuibDebug::LogWarningFormat("A text has a link that isn't opened: '{0}'", address);
  }
}

void TextMeshProHyperlinkOpener::OnPointerClick(const Engine::PointerEvent& eventData) {
  const int32_t link = _tmp ? _tmp->LinkAt(eventData.Position) : -1;
  if (link < 0) return;
  const std::string linkId = _tmp->LinkId(link);
  if (_openUrlOnClick) Open(linkId);
  OnTextLinkClick(linkId);
}

}  // namespace Quib
