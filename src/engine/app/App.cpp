#include "engine/app/App.h"

#include <SDL.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/app/Device.h"
#include "engine/app/Settings.h"
#include "engine/app/Tour.h"
#include "engine/app/Window.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Scene.h"
#include "engine/base/BootClock.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/input/InputFeed.h"
#include "engine/object/Frame.h"
#include "engine/object/Time.h"
#include "engine/sound/SoundDevice.h"

namespace {
using Clock = BootClock;
using Seconds = std::chrono::duration<double>;

const Clock::time_point started = Clock::now();
bool leaving = false;
int result = 0;
Text passingFolder;  // removed at the end
Text restOfTour;     // to be played in a new run
std::span<char*> givenArguments;
constexpr const char* inherited = "RINGDECK_PASSING";  // tells such a run that the data folder passes with it

/// The user's own, or for a tour a new one, so that it finds the same each time.
Text dataFolder() {
    if (const Text& folder = Settings::text("data-folder"); !folder.empty()) {
        if (std::getenv(inherited)) passingFolder = folder;
        return folder;
    }
    if (!Settings::text("tour").empty()) {
        Text folder = (std::filesystem::temp_directory_path() / "ringdeck-XXXXXX").string();
        if (mkdtemp(folder.data())) return passingFolder = folder;
    }
    char* path = SDL_GetPrefPath(nullptr, "ringdeck");
    Text folder = path ? path : "ringdeck-data";
    SDL_free(path);
    return folder;
}

void takeEvents() {
    bool uncovered = false;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (InputFeed::take(event)) continue;
        if (event.type == SDL_AUDIODEVICEREMOVED && event.adevice.which && !event.adevice.iscapture) SoundDevice::onLost();
        uncovered |= event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_EXPOSED;
        // Closing the window does not quit by itself, since a hidden one is left.
        if (event.type == SDL_QUIT || (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_CLOSE)) App::quit();
    }
    const int width = Window::width(), height = Window::height();
    if (uncovered || width != Screen::width() || height != Screen::height()) Renderer::resize(width, height);
}

/// A window that nobody can see is not drawn. A frame in which nothing was drawn is not presented: the driver may have exchanged
/// its buffers, and would show an older picture.
void step(double seconds, bool limited, bool watched) {
    takeEvents();
    if (!Settings::flag("headless")) SoundDevice::search();
    Renderer::setOnDemand(!watched || Window::isHidden());
    Frame::step(seconds, limited);
    if (Renderer::drewAnew()) Window::present();
}

double secondsSince(Clock::time_point time) { return Seconds(Clock::now() - time).count(); }

/// Each frame as long as the clock says, and no more of them than are wanted.
void play() {
    Clock::time_point last = Clock::now(), due = last;
    while (!leaving) {
        const Clock::time_point now = Clock::now();
        step(Seconds(now - std::exchange(last, now)).count(), true, true);
        if (Time::frame() == 1) continue;  // the first scene comes at its end
        if (Time::frame() == 2) App::reportTime("first picture");
        // Who is late goes on from now instead of hurrying after the lost frames.
        due = std::max(due + std::chrono::duration_cast<Clock::duration>(Seconds(1.0 / Time::frameRate())), Clock::now());
        std::this_thread::sleep_until(due);
    }
}

/// Returns only if it fails.
void runAnew(const Text& rest) {
    std::vector<char*> given(givenArguments.begin(), givenArguments.end());
    std::string folder = "--data-folder=" + Files::folder(), tour = "--tour=" + rest;
    given.insert(given.end(), {folder.data(), tour.data(), nullptr});
    if (!passingFolder.empty()) setenv(inherited, "1", 1);
    execv("/proc/self/exe", given.data());
    App::quit(1);
}

/// As if the power had failed: the programs that this one has started, and then all of its own threads, end where they are.
void killAndRunAnew(const Text& rest) {
    for (const auto& process : std::filesystem::directory_iterator("/proc")) {
        const auto id = readInt(process.path().filename().string());
        if (id && waitpid(*id, nullptr, WNOHANG) == 0 && kill(*id, SIGKILL) == 0) waitpid(*id, nullptr, 0);  // only children can be waited for
    }
    runAnew(rest);
}

/// All frames are equally long. Without a display nobody watches, so none takes longer than it must, and none is drawn
/// but for a picture, unless the tour measures what a player would see.
void playTour() {
    const bool watched = !Settings::flag("headless") || Settings::flag("tour-drawing");
    Device::record();
    Random::fixSeeds([seed = uint64_t(Tour::seed()) << 32](uint64_t) mutable { return ++seed; });
    Random::seed(0);
    const Text& pictures = Settings::text("pictures");
    Tour tour(Settings::text("tour"), pictures.empty() ? Text(App::folder() + "../pictures") : pictures);
    while (tour.running() && !leaving) {
        const Clock::time_point began = Clock::now();
        const double length = 1.0 / Time::frameRate();
        step(length, false, watched);
        if (const Text rest = tour.restAfterKill(); !rest.empty()) killAndRunAnew(rest);
        while ((watched || Frame::workUnderWay()) && secondsSince(began) < length) std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    if (!tour.failure().empty()) std::fprintf(stderr, "%s\n", tour.failure().c_str());
    if (Settings::flag("timing")) std::fprintf(stderr, "the tour has played for %.0f s of the game's time\n", Time::real());
    restOfTour = tour.rest();
    App::quit(tour.failure().empty() && !tour.running() ? 0 : 1);
}

}  // namespace

namespace App {
Text prepare() {
    if (!Settings::text("tour").empty()) Tour::readSettings(Settings::text("tour"));
    Log::setDebug(Settings::flag("debug"));
    Files::setFolder(dataFolder());
    return Resources::open(folder() + "../content/resources.pack") ? "" : "The game's content is missing. Build it with ./play.";
}

Text start(const Text& scene) {
    Scene::load(scene);  // its pictures are decoded while the window opens
    const auto size = split(Settings::text("size"), "x");
    const Text missing = Window::open("Ringdeck", readInt(size.front()).value_or(0), readInt(size.back()).value_or(0), Settings::flag("headless"));
    if (!missing.empty()) return missing;
    Window::setIcon(Resources::source().bytes("Graphics/Common/Texture/Icon.png").value_or(""));
    Window::setVerticalSync(Settings::flag("vertical-sync"));
    return Renderer::start(Window::width(), Window::height()) ? "" : "Nothing can be drawn on this display.";
}

void run(std::span<char*> arguments) {
    givenArguments = arguments;
    Settings::text("tour").empty() ? play() : playTour();
    Preferences::save();
    Frame::clear();
    Renderer::stop();
    Window::close();
}

int end() {
    if (!restOfTour.empty()) runAnew(restOfTour);
    if (passingFolder.empty()) return result;
    std::error_code failed;
    do std::filesystem::remove_all(passingFolder.c_str(), failed);
    while (failed == std::errc::directory_not_empty);  // a worker has just stored something there
    return result;
}

void complain(const Text& reason) {
    std::fprintf(stderr, "%s\n", reason.c_str());
    if (!Settings::flag("headless")) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Ringdeck", reason.c_str(), nullptr);
}

void quit(int exitCode) {
    leaving = true;
    result = exitCode;
}

void reportTime(const char* reached) {
    if (Settings::flag("timing")) std::fprintf(stderr, "%s after %.0f ms\n", reached, secondsSince(started) * 1000);
}

Text folder() {
    char* path = SDL_GetBasePath();
    Text folder = path ? path : "";
    SDL_free(path);
    return folder;
}
}  // namespace App
