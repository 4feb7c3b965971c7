/*
 * Hands out one handler for each message type, created at the first request; these handlers answer
 * without looking at the message.
 */
#include "source/Common/Sound/Unused/AudioMessageHandlers.h"

namespace Quib {

std::unique_ptr<IAudioMessageResponse> NotImplementedAudioMessageHandler::HandleMessage(const Engine::Any&) {
  return std::make_unique<GenericAudioMessageResponse>("", AudioSchedulerFlags::None,
                                                       AudioSchedulerParameters::Default());
}

IAudioMessageHandler& AudioMessageHandlerFactory::GetAudioMessageHandler(std::type_index messageType) {
  // Inserts a null entry for a new type, which the next line fills.
  auto& handler = _handlers[messageType];
  if (!handler) handler = std::make_unique<NotImplementedAudioMessageHandler>();
  return *handler;
}

}  // namespace Quib
