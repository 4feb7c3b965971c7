#include "framework/Messaging/Handler.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Log.h"

namespace Morvent {

void HandlerList::AddUnique(std::shared_ptr<const Handler> handler) {
  if (!Contains(*handler)) push_back(std::move(handler));
}

void HandlerList::Remove(const Handler& handler) {
  if (auto found = Find(handler); found != end()) erase(found);
}

void HandlerList::DropDead() {
  std::erase_if(*this, [](const auto& handler) { return handler->IsDead(); });
}

HandlerList::const_iterator HandlerList::Find(const Handler& handler) const {
  return std::find_if(begin(), end(), [&](const auto& other) { return other->Equals(handler); });
}

std::string ArgumentText(const Engine::Any& argument) {
  std::string text;
  if (argument.IsNone() || Engine::ReadText(argument, text)) return text;
  return Engine::TypeName(argument.Kind());
}

void LogFailure(const Handler& handler, const void* const* arguments) {
  std::vector<std::string> texts = handler.ArgumentTexts(arguments);
  std::string call = handler.TargetName() + "." + handler.Name();
  for (size_t i = 0; i < texts.size(); ++i) call += (i == 0 ? "(" : ", ") + texts[i];
  if (!texts.empty()) call += ")";
  Engine::Log::Error((texts.size() == 1 ? "[Signal] Error calling " : "Error calling ") + call + ": " +
                     Engine::ErrorText(std::current_exception()));
}

}  // namespace Morvent
