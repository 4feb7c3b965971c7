#pragma once

#include <memory>
#include <string>

#include "framework/Locator/IDisposable.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

class LocalizationService;

// The time that is left until an event, offer or reward, as a text that keeps itself up to date:
//   _clock = std::make_shared<AutomaticClockHelper>(TimeLeft, Engine::Bind<&OfferViewModel::HandleEnded>(this));
//   _clock->SetRemainingTime(seconds);
//   _clock->Start();
// It wakes only when the text changes. The binding must outlive it.
class AutomaticClockHelper : public Engine::Object,
                             public Morvent::IDisposable,
                             public std::enable_shared_from_this<AutomaticClockHelper> {
 public:
  using TextCallback = Engine::Callback<void(const std::string&)>;
  using Callback = Engine::Callback<void()>;

  // additionalText: a pattern around the time, "Ends in {0}"; empty: the time alone.
  explicit AutomaticClockHelper(PropertyBinding<std::string>& binding, Callback onTimerEnded = {},
                                std::string additionalText = "");
  explicit AutomaticClockHelper(TextCallback onUpdateCallback, Callback onTimerEnded = {},
                                std::string additionalText = "");
  AutomaticClockHelper(PropertyBinding<std::string>* binding, TextCallback onUpdateCallback, Callback onTimerEnded,
                       std::string additionalText);
  ~AutomaticClockHelper() override;

  void SetRemainingTime(float seconds);  // running or not; starts nothing
  float GetRemainingTime() const { return _totalTimeInSeconds; }
  void Start(bool callOnTimerEndedIfTimerAlreadyEnded = false);
  void Stop();  // the time stands still
  void Restart(float seconds, bool callOnTimerEndedIfTimerAlreadyEnded = false);
  void UpdateText();
  void Dispose() override;                                             // for good
  static void Clear(std::shared_ptr<AutomaticClockHelper>& instance);  // disposes of it and empties the variable

 private:
  void OnTimerUpdated(float elapsedSeconds);
  void End() const;

  PropertyBinding<std::string>* _binding;
  TextCallback _onUpdateCallback;
  Callback _onTimerEnded;
  std::string _additionalText;
  Engine::Ref<LocalizationService> _localizationService;
  std::shared_ptr<TimedExecution> _timedExecution;  // none: disposed of
  float _totalTimeInSeconds = 0;
};

}  // namespace Quib
