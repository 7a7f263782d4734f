#pragma once

namespace Global {

// Makes the members of the service locator in their order, so that each listens before the server speaks and all end in
// the reverse order; then gives the lower floors what they ask of the application.
void Start();

}  // namespace Global
