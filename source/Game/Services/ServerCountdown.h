#pragma once

#include <string>

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

// The time that is left until a time of the server, as a text; right in each frame, also after the phone has slept.
//   ServerCountdown _clock{TimeLeft, Engine::Bind<&OfferViewModel::HandleEnded>(this), "offer_ends_in"};
class ServerCountdown : public Engine::Object {
 public:
  // phrase: the key of a pattern around the time; empty: the time alone.
  explicit ServerCountdown(PropertyBinding<std::string>& text, Engine::Callback<void()> ended = {},
                           std::string phrase = "")
      : _text(text), _ended(std::move(ended)), _phrase(std::move(phrase)) {}
  void Set(int64_t serverTime);  // Unix milliseconds, in place of the last one; past: ends in a second
  void Clear();
  float SecondsLeft() const;

 private:
  Engine::Routine Count();
  void Write();

  PropertyBinding<std::string>& _text;
  Engine::Callback<void()> _ended;
  std::string _phrase;
  int64_t _end = 0;
  Engine::RoutineHandle _counting;
};

}  // namespace Quib
