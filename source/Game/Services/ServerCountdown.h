#pragma once

#include <string>

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/PropertyBinding.h"
#include "source/Game/Services/RepeatedTime.h"

namespace Quib {

// Shows the time that is left until a server time, and calls back when it has come. Correct in every frame, also in the
// first one after the device has slept. It is a member of the view model whose text it writes; Set in OnShow, Clear in
// OnHide.
//   ServerCountdown _clock{TimeLeft, Engine::Bind<&OfferViewModel::HandleEnded>(this), "offer_ends_in"};
class ServerCountdown : public Engine::Object {
 public:
  // phraseKey: the key of a text around the time, "Ends in {0}", or before it, "Ends in". Empty: only the time is
  // shown.
  explicit ServerCountdown(PropertyBinding<std::string>& text, Engine::Callback<void()> ended = {},
                           std::string phraseKey = "")
      : _text(text), _ended(std::move(ended)), _phraseKey(std::move(phraseKey)) {}
  void Set(int64_t serverTime);  // Unix milliseconds; replaces the last. A past time ends after a pause (RepeatedTime)
  void Clear();                  // without a callback; the text stays
  float SecondsLeft() const;     // 0: it has ended, or nothing is set

 private:
  Engine::Routine Count();
  int32_t WholeSecondsLeft() const;  // rounded up
  void Write();

  PropertyBinding<std::string>& _text;
  Engine::Callback<void()> _ended;
  std::string _phraseKey;
  RepeatedTime _time;
  int64_t _end = 0;  // 0: nothing is set
  Engine::RoutineHandle _counting;
};

}  // namespace Quib
