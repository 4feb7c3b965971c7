#include "source/Common/Components/TextMeshProHyperlinkOpener.h"

#include "engine/device/Device.h"

namespace Quib {

DESCRIBE(TextMeshProHyperlinkOpener, Engine::Component, _openUrlOnClick);

void TextMeshProHyperlinkOpener::OnPointerClick(const Engine::PointerEvent& eventData) {
  const int32_t link = _tmp ? _tmp->LinkAt(eventData.Position) : -1;
  if (link < 0) return;
  const std::string linkId = _tmp->LinkId(link);
  if (_openUrlOnClick) Engine::OpenAddress(linkId);  // nothing but web addresses
  OnTextLinkClick(linkId);
}

}  // namespace Quib
