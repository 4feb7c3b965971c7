#include "engine/core/Callback.h"

#include "engine/core/Log.h"
#include "engine/core/Type.h"

namespace Engine {

// A function within Screen::OnShow() is called "Quib::Screen::OnShow()::$_0" by the compiler.
static std::string EnclosingOperation(const std::type_info& function) {
  std::string name = FullTypeName(function);
  size_t end = name.rfind("::");
  if (end == std::string::npos) return name;
  int depth = 0;
  size_t opening = end;
  for (size_t i = end; i-- > 0;) {
    if (name[i] == ')') ++depth;
    if (name[i] == '(' && --depth == 0) {
      opening = i;
      break;
    }
  }
  return name.substr(0, opening);
}

std::string CalledTypeName(const Life* life, const std::type_info* function) {
  if (life && life->Self && !life->IsGone()) return TypeName(typeid(*life->Self));
  if (!function) return "";
  std::string name = EnclosingOperation(*function);
  size_t end = name.rfind("::");
  if (end == std::string::npos) return "";
  name.resize(end);
  size_t start = name.rfind("::");
  return start == std::string::npos ? name : name.substr(start + 2);
}

std::string CalledFunctionName(const std::type_info& function) {
  std::string name = EnclosingOperation(function);
  size_t start = name.rfind("::");
  return start == std::string::npos ? name : name.substr(start + 2);
}

Finally::~Finally() {
  try {
    _call();
  } catch (...) { Log::Write({Severity::Exception, ErrorText(std::current_exception())}); }
}

}  // namespace Engine
