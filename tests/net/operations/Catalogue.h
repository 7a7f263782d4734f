#pragma once

#include <vector>

#include "net/protocol/ReqBase.h"

// One operation as the server knows it: its name, and a request and a reply with every member filled.
// The table is the protocol's own word, kept apart from the records so that it can contradict them.
struct Operation {
    const char* api;
    const char* request;
    const char* reply;
    Ref<App::Net::ReqBase> (*makeRequest)();
    Ref<App::Net::ReqBase> (*makeReply)();
};

const std::vector<Operation>& Catalogue();
