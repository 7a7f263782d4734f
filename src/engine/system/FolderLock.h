#pragma once
#include "engine/base/Error.h"

class FolderInUse : public GameError {
public:
    using GameError::GameError;
};

// Keeps a folder for one owner at a time, since two would each write over what the other has saved. It lasts as long as
// this does, at most until the program ends.
class FolderLock {
public:
    // Throws FolderInUse with that advice when somebody else has the folder.
    FolderLock(const std::string& folder, const std::string& advice);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

private:
    const int handle;
};
