#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/draw/atlas/Bitmap.h"

// Turns SVG texts into pixels: at once, or on threads of its own, small ones first.
class Workshop {
public:
    struct Work {
        Bitmap bordered;  // what is inked, with a pixel around it
        PixelArea inked;
        int width = 0, height = 0;  // of the whole picture; 0 when the text can't be drawn
    };

    struct Job {
        Work Do() const;

        std::function<std::string()> readSvg;  // on the thread that draws it, perhaps after the engine's end
        int width = 0, height = 0;
        bool white = false;  // only its shape
    };

    // A job that was handed over. One that is dropped before its turn is not done.
    class Order {
    public:
        virtual ~Order() = default;
        virtual bool IsDone() const = 0;
        // Takes the work, once; waits for it if it must.
        virtual Work Take() = 0;
    };

    Workshop();
    ~Workshop();

    std::shared_ptr<Order> Add(Job job);
    // When nothing else waits; the bitmap comes packed.
    std::shared_ptr<Order> AddAhead(Job job);

    // What the frame draws itself counts, so that the rest can wait for another one.
    void BeginFrame(bool isHurried);
    bool HasTime() const;
    struct Stint {
        Stint();
        Stint(const Stint&) = delete;
        ~Stint();
        const double start;
    };

    bool hurried = false;  // the frame that is being drawn must not wait for pictures

private:
    class Worker;
    std::unique_ptr<Worker> worker;
    double spent = 0;  // seconds of this frame
};
