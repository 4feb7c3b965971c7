#include "framework/Messaging/Unused/MessageDispatcher.h"

#include "engine/core/Log.h"

namespace Morvent {

DESCRIBE(StringMessageDispatcher, Engine::Component, Test, MessageNames, MessagesToSend, DispatchByName,
         DispatchMessage);

void LogNamesWithoutMessage(const Engine::Component& dispatcher, size_t names, size_t messages) {
  Engine::Log::Error("The dispatcher of " + dispatcher.Owner().Name + " has " + std::to_string(names) + " names for " +
                     std::to_string(messages) + " messages. The extra names raise nothing.");
}

}  // namespace Morvent
