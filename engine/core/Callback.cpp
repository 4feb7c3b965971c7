#include "engine/core/Callback.h"

#include "engine/core/Time.h"
#include "engine/core/Type.h"

namespace Engine {

// The place in the code where a lambda is defined. The compiler names one in Screen::OnShow()
// "Quib::Screen::OnShow()::$_0", or "Quib::Screen::OnShow()::{lambda()#1}" if the function is inline.
struct CallPlace {
  std::string Class, Operation;
};
static CallPlace PlaceOf(const std::type_info& function) {
  const std::string name = FullTypeName(function) + "::";
  if (name.find("(*)") != std::string::npos) return {"", FullTypeName(function)};  // a function pointer has no name
  CallPlace place;
  int depth = 0;  // bracket depth
  size_t start = 0;
  for (size_t i = 0; i < name.size(); ++i) {
    if (name[i] == '(' || name[i] == '<') ++depth;
    if (name[i] == ')' || name[i] == '>') --depth;
    if (depth > 0 || name.compare(i, 2, "::") != 0) continue;
    if (name[start] == '$' || name[start] == '{') break;
    const size_t end = std::min(name.find_first_of("(<", start + 1), i);  // an unnamed namespace begins with one
    place = {std::move(place.Operation), name.substr(start, end - start)};
    start = ++i + 1;
  }
  return place;
}

std::string CalledTypeName(const Life* life, const std::type_info* function) {
  if (life && life->Self && !life->IsGone()) return TypeName(typeid(*life->Self));
  return function ? PlaceOf(*function).Class : "";
}

std::string CalledFunctionName(const std::type_info& function) { return PlaceOf(function).Operation; }

Finally::~Finally() { FrameClock::Call(_call); }

}  // namespace Engine
