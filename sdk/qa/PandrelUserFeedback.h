#pragma once

#include "engine/ui/Graphic.h"
#include "sdk/qa/PandrelTest.h"

namespace Kestrix::Pandrel {

// Shows the result of a recording, and can highlight the object that made it fail.
class PandrelUserFeedback : public Engine::Component {
 public:
  // If there is a listener, it shows the message instead of this panel.
  static inline Engine::Event<const std::string&, bool /*isError*/> OnFeedbackShown;

  void HandleSceneStart() override;
  void Dismiss() { SetVisible(false); }
  // Ends some seconds after the panel has been closed.
  Engine::Routine HighlightTestFailureObject(Engine::Ref<Engine::SceneObject> object);

 private:
  struct Lit {
    Engine::Ref<Engine::Graphic> Graphic;
    Engine::Color Usual;
  };
  void DoOnTestFailure(PandrelTest& test, PandrelCommand& failedCommand);
  void DoOnTestSuccess(PandrelTest& test);
  void ShowFeedback(const std::string& message, bool isError);
  void SetVisible(bool isVisible);
  bool IsHighlighting() const;
  static void SetHighlightColors(const std::vector<Lit>& all, float share);

  Engine::Ref<Engine::Label> _feedbackMessageText;
  Engine::Color _errorColor{1, 0, 0, 1}, _defaultColor;
  double _endHighlightTime = 0;  // negative: no end
  DESCRIBED(PandrelUserFeedback)
};

}  // namespace Kestrix::Pandrel
