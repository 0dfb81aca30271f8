#include "engine/app/Window.h"

#include <SDL.h>
#include <SDL_image.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <string_view>
#include <utility>

namespace {
constexpr int phoneWidth = 640, phoneHeight = 1136;

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;

bool isOffscreen = false;

SDL_Window* make(const char* title, int width, int height) {
    return SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                            SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

Text problem(const char* what) { return Text(what) + " (" + SDL_GetError() + ")"; }
}  // namespace

namespace Window {
Text open(const Text& title, int width, int height, bool headless) {
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
    if (headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // The desktop is left alone: the screen may go dark, and the compositor stays on.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the press that brings the window to the front counts, as a finger's would
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    const bool started = SDL_InitSubSystem(SDL_INIT_VIDEO | SDL_INIT_EVENTS) == 0;
    // Where there is no display, the library takes the one without by itself.
    if (!started || (!headless && SDL_GetCurrentVideoDriver() == std::string_view("offscreen")))
        return "There is no display. Start the game from a desktop, or with --headless.";
    // Text input is on at first, so that an input method would keep what is typed before a field is open. On Wayland only a
    // window that has the keyboard can turn it off.
    if (SDL_GetCurrentVideoDriver() != std::string_view("wayland")) SDL_StopTextInput();

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);

    const bool sized = width > 0 && height > 0;
    if (!sized) width = phoneWidth, height = phoneHeight;
    SDL_Rect desktop;
    if (!sized && !headless && SDL_GetDisplayUsableBounds(0, &desktop) == 0) {
        const float scale = std::min(0.9f * float(desktop.h) / phoneHeight, float(desktop.w) / phoneWidth);
        width = int(phoneWidth * scale), height = int(phoneHeight * scale);
    }
    isOffscreen = headless;
    window = make(title.c_str(), width, height);
    if (window) context = SDL_GL_CreateContext(window);
    return context ? Text() : problem("The display offers no OpenGL ES 3.0.");
}

void close() {
    if (context) SDL_GL_DeleteContext(std::exchange(context, nullptr));
    if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
    SDL_QuitSubSystem(SDL_INIT_VIDEO | SDL_INIT_EVENTS);
}

void setIcon(std::string_view png) {
    SDL_Surface* icon = IMG_Load_RW(SDL_RWFromConstMem(png.data(), int(png.size())), true);
    if (icon) SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

void present() {
    SDL_GL_SwapWindow(window);
    if (isOffscreen) glFinish();  // no display holds the program back: drawing would pile up in the driver
}

bool isHidden() { return SDL_GetWindowFlags(window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED); }

int width() {
    int width = 0;
    SDL_GL_GetDrawableSize(window, &width, nullptr);
    return width;
}

int height() {
    int height = 0;
    SDL_GL_GetDrawableSize(window, nullptr, &height);
    return height;
}

void resize(int width, int height) {
    if (!isOffscreen) return SDL_SetWindowSize(window, width, height);
    // A surface without a display keeps its size.
    SDL_Window* old = std::exchange(window, make(SDL_GetWindowTitle(window), width, height));
    SDL_GL_MakeCurrent(window, context);
    SDL_DestroyWindow(old);
}

void setVerticalSync(bool wait) { SDL_GL_SetSwapInterval(wait ? 1 : 0); }
}  // namespace Window
