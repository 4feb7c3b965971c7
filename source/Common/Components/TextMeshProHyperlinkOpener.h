#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace Quib {

// Makes the links in the text on its object work: they open web pages, mails or the app store.
class TextMeshProHyperlinkOpener : public Engine::Component, public Engine::IClickHandler {
 public:
  using TextLinkClickDelegate = Engine::Callback<void(const std::string& linkId)>;
  TextLinkClickDelegate OnTextLinkClick;

  void HandleSceneStart() override { _tmp = Owner().Find<Engine::Label>(); }
  void HandleClick(Engine::PointerEvent& event) override { OnPointerClick(event); }
  void OnPointerClick(const Engine::PointerEvent& eventData);

 private:
  bool _openUrlOnClick = true;
  Engine::Ref<Engine::Label> _tmp;
  DESCRIBED(TextMeshProHyperlinkOpener)
};

}  // namespace Quib
