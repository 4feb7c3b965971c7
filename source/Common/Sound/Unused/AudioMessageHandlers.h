#pragma once

#include <map>
#include <memory>
#include <typeindex>

#include "source/Common/Sound/AudioScheduler.h"

namespace Quib {

// The request that a message makes to the audio scheduler.
struct IAudioMessageResponse {
  virtual ~IAudioMessageResponse() = default;
  virtual const std::string& AudioId() const = 0;
  virtual AudioSchedulerFlags SchedulerFlags() const = 0;
  virtual const AudioSchedulerParameters& SchedulerParameters() const = 0;
  virtual bool IsValid() const = 0;  // false: the message names no sound
};

class GenericAudioMessageResponse : public IAudioMessageResponse {
 public:
  GenericAudioMessageResponse(std::string audioId, AudioSchedulerFlags flags, AudioSchedulerParameters parameters)
      : _audioId(std::move(audioId)), _flags(flags), _parameters(std::move(parameters)) {}
  const std::string& AudioId() const override { return _audioId; }
  AudioSchedulerFlags SchedulerFlags() const override { return _flags; }
  const AudioSchedulerParameters& SchedulerParameters() const override { return _parameters; }
  bool IsValid() const override { return !_audioId.empty(); }

 private:
  std::string _audioId;
  AudioSchedulerFlags _flags;
  AudioSchedulerParameters _parameters;
};

struct IAudioMessageHandler {
  virtual ~IAudioMessageHandler() = default;
  virtual std::unique_ptr<IAudioMessageResponse> HandleMessage(const Engine::Any& message) = 0;
};

// For messages that mean no sound: all of them, so far.
struct NotImplementedAudioMessageHandler : IAudioMessageHandler {
  std::unique_ptr<IAudioMessageResponse> HandleMessage(const Engine::Any& message) override;
};

// Keeps one handler for each type of message.
class AudioMessageHandlerFactory {
 public:
  IAudioMessageHandler& GetAudioMessageHandler(std::type_index messageType);

 private:
  std::map<std::type_index, std::unique_ptr<IAudioMessageHandler>> _handlers;
};

}  // namespace Quib
