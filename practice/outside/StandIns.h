#pragma once

#include "practice/outside/Outside.h"

// Each puts one stand-in in the place of its interface in platform/outside.
namespace Practice {

void UsePublisher(Outside& outside);
void UseSecondStore(Outside& outside);
void UseAdNetwork(Outside& outside);
void UseGameServices(Outside& outside);

}  // namespace Practice
