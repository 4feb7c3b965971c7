#include "app/start/Options.h"

#include <gtest/gtest.h>
