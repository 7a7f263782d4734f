// Makes the files that a content server serves out of content/tables. The build runs it by itself.
#include <iostream>

#include "engine/base/Service.h"
#include "tables/builder/ContentBuilder.h"

int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "usage: build-tables SOURCE_FOLDER CONTENT_ROOT\n";
        return 2;
    }
    int status = 0;
    try {
        if (const int written = Table::ContentBuilder(argv[1], argv[2]).Build())
            std::cout << written << " table files written\n";
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        status = 1;
    }
    Services::EndAll();
    return status;
}
