#pragma once

#include <memory>
#include <string>

#include "engine/draw/atlas/Bitmap.h"

// Turns SVG texts into pixels: at once, or in the order asked for on a thread of its own.
class Workshop {
public:
    struct Work {
        Bitmap bitmap;  // empty when the text can't be drawn
        PixelArea inked;
    };

    struct Job {
        Work Do() const;

        std::string svg;
        int width = 0, height = 0;
        bool white = false;  // only its shape
    };

    // A job that was handed over. One that is dropped before its turn is not done.
    class Order {
    public:
        virtual ~Order() = default;
        virtual bool IsDone() const = 0;
        // Once; waits for it if it must.
        virtual Work Take() = 0;
    };

    Workshop();
    ~Workshop();

    std::shared_ptr<Order> Add(Job job);

    bool hurried = false;  // the frame that is being drawn must not wait for a large picture

private:
    class Worker;
    std::unique_ptr<Worker> worker;
};
