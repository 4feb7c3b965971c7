#include "source/Business/Manager/QuibServiceConfiguration.h"

namespace Quib {

QuibServiceConfiguration& QuibServiceConfiguration::Instance() {
  static QuibServiceConfiguration instance;
  return instance;
}

}  // namespace Quib
