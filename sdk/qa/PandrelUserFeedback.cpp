#include "sdk/qa/PandrelUserFeedback.h"

#include "engine/core/Frame.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/PandrelTestRunner.h"

namespace Kestrix::Pandrel {

using Engine::Time;

DESCRIBE(PandrelUserFeedback, Engine::Component, _feedbackMessageText, _errorColor, _defaultColor, Dismiss);

static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr,
                                           [] { PandrelUserFeedback::OnFeedbackShown.Clear(); });

void PandrelUserFeedback::HandleSceneStart() {
  Dismiss();
  PandrelTestRunner::OnTestFailure.Add(Engine::Bind<&PandrelUserFeedback::DoOnTestFailure>(this));
  PandrelTestRunner::OnTestSuccess.Add(Engine::Bind<&PandrelUserFeedback::DoOnTestSuccess>(this));
}

void PandrelUserFeedback::SetVisible(bool isVisible) {
  constexpr double goesOn = 10;  // seconds
  const bool hasChanged = GlimmetUtilities::SetPanelVisible(Owner(), isVisible);
  if (hasChanged && !isVisible) _endHighlightTime = Time::UnscaledNow() + goesOn;
}

void PandrelUserFeedback::DoOnTestFailure(PandrelTest& test, PandrelCommand&) {
  _endHighlightTime = -1;
  StartRoutine(HighlightTestFailureObject(GlimmetTestContext::TestFailureObject));
  ShowFeedback("Test \"" + test.Name + "\" failed : \n", true);
}
void PandrelUserFeedback::DoOnTestSuccess(PandrelTest& test) {
  ShowFeedback("Pandrel test \"" + test.Name + "\" completed successfully.", false);
}
void PandrelUserFeedback::ShowFeedback(const std::string& message, bool isError) {
  _feedbackMessageText->Text = message;
  _feedbackMessageText->Color = isError ? _errorColor : _defaultColor;
  SetVisible(true);
  // Also removes listeners of destroyed objects, so that the count below is correct.
  OnFeedbackShown.Raise(message, isError);
  if (OnFeedbackShown.Count() > 0) SetVisible(false);
}

// ---- Highlighting the object that caused the failure

bool PandrelUserFeedback::IsHighlighting() const {
  return _endHighlightTime < 0 || _endHighlightTime > Time::UnscaledNow();
}

Engine::Routine PandrelUserFeedback::HighlightTestFailureObject(Engine::Ref<Engine::SceneObject> object) {
  if (!object) co_return;
  std::vector<Lit> all;
  for (Engine::Graphic* graphic : object->FindAllBelow<Engine::Graphic>(true)) all.push_back({graphic, graphic->Color});
  while (object && !all.empty() && IsHighlighting()) {
    for (float share = 0; share <= 1 && object && IsHighlighting(); share += Time::UnscaledDelta()) {
      SetHighlightColors(all, share);
      co_await Engine::NextFrame();
    }
    for (float share = 1; share >= 0 && object && IsHighlighting(); share -= Time::UnscaledDelta()) {
      SetHighlightColors(all, share);
      co_await Engine::NextFrame();
    }
  }
  for (const Lit& lit : all) {
    if (lit.Graphic) lit.Graphic->Color = lit.Usual;
  }
}

void PandrelUserFeedback::SetHighlightColors(const std::vector<Lit>& all, float share) {
  constexpr Engine::Color red{1, 0, 0, 1};
  for (const Lit& lit : all) {
    if (!lit.Graphic) continue;
    const float alpha = lit.Graphic->Color.A;
    lit.Graphic->Color = lit.Usual + (red - lit.Usual) * std::clamp(share, 0.0f, 1.0f);
    lit.Graphic->Color.A = alpha;
  }
}

}  // namespace Kestrix::Pandrel
