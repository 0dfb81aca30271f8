/*
 * Plays and draws small particles that come at a steady rate and in bursts. After play(),
 * lateUpdate() ages the particles, drops those at their end and has emit() bring new ones through
 * add(). A particle keeps what it was born with and its age; draw() works out place, size and
 * colour from these, so nothing is moved step by step.
 */
#include "engine/draw/ParticleSystem.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/draw/Pages.h"
#include "engine/draw/Ribbon.h"
#include "engine/object/Time.h"

REGISTER(ParticleSystem)

namespace {
constexpr int mostParticles = 5000;
constexpr int tailPoints = 7;

Color mixed(Color a, Color b, float share) {
    auto part = [share](float a, float b) { return a + (b - a) * share; };
    return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}
float mixed(float a, float b, float share) { return a + (b - a) * share; }

/// What stands at a share of the way through a list.
template <class T>
T along(const std::vector<T>& values, float share, T otherwise) {
    // A single value holds all the way. Of three values at share 0.75 the place is 1.5, halfway
    // between the second and the third. `before` stops at the last but one, so that share 1 still
    // has a value after it.
    if (values.size() < 2) return values.empty() ? otherwise : values[0];
    float place = std::clamp(share, 0.f, 1.f) * float(values.size() - 1);
    size_t before = std::min(size_t(place), values.size() - 2);
    return mixed(values[before], values[before + 1], place - float(before));
}

vec2 toward(float degrees) { return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))}; }
}  // namespace

bool readField(const FieldSource& source, Bounds& field) {
    vec2 two;
    float one;
    // One number sets both ends. If neither form can be read, the field keeps what it had.
    if (readField(source, one)) return field = one, true;
    if (!readField(source, two)) return false;
    field = {two.x, two.y};
    return true;
}

// --- playing -----------------------------------------------------------------------------------------------------------------

void ParticleSystem::play() {
    // Whether it runs is asked first, or a hidden one would be marked as emitting.
    if (!running() || std::exchange(emitting_, true)) return;
    time_ = due_ = 0;
    static std::mt19937 seeds;
    chance_.seed(seeds());  // or two of a kind would look like one
}

void ParticleSystem::playAll(const Object& tree) {
    for (auto& system : tree.getBelow<ParticleSystem>()) system->play();
}

void ParticleSystem::stopAll(const Object& tree) {
    for (auto& system : tree.getBelow<ParticleSystem>()) system->stop();
}

bool ParticleSystem::anyPlaying(const Object& tree) {
    auto systems = tree.getBelow<ParticleSystem>();
    return std::any_of(systems.begin(), systems.end(), [](auto& system) { return system->playing(); });
}

void ParticleSystem::onEnable() {
    Painted::onEnable();
    clear();  // a copy of one that plays begins anew
    if (automatic) play();
}

void ParticleSystem::onDisable() {
    Painted::onDisable();
    clear();
}

void ParticleSystem::clear() {
    particles_.clear();
    emitting_ = false;
}

// --- life --------------------------------------------------------------------------------------------------------------------

void ParticleSystem::lateUpdate() {
    if (!playing()) return;
    // Ageing comes before emit(), whose particles already have their age for this frame.
    for (Particle& particle : particles_) particle.age += Time::delta();
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
    if (emitting_) emit(Time::delta());
    object().redraw();
}

/// All that come in these seconds, however many passes they hold; each one as old as it is by now.
void ParticleSystem::emit(float seconds) {
    // With a duration of 1 and time_ at 0.9, 0.3 seconds reach the end with 0.2 left over, which a
    // looping system spends on its next pass.
    while (true) {
        float end = std::min(time_ + seconds, duration);
        bool isLast = end >= duration;
        seconds = std::max(seconds - (end - time_), 0.f);  // left for the next pass
        // A burst belongs to the step that begins at its time, so it does not come twice. The last
        // step of a pass takes its end too, or a burst at `duration` would be lost.
        for (vec2 burst : bursts)
            if (burst.x >= time_ && (burst.x < end || (isLast && burst.x == end)))
                for (int i = 0; i < std::min(burst.y, float(mostParticles)); ++i) add(end - burst.x + seconds);
        // The fraction waits in due_ for the next step. At a rate of 10 with 2.5 due, two come,
        // 0.15 and 0.05 seconds old, and 0.5 remains.
        for (due_ = std::min(due_ + rate * (end - time_), float(mostParticles)); due_ >= 1;) {
            --due_;
            add(due_ / rate + seconds);
        }
        time_ = end;
        if (!isLast) return;
        // With no duration a pass uses up no seconds, and looping would not end.
        emitting_ = loop && duration > 0;
        time_ = 0;
        if (!emitting_ || seconds <= 0) return;
    }
}

float ParticleSystem::pick(Bounds bounds) {
    return bounds.least + (bounds.most - bounds.least) * float(chance_() - chance_.min()) / float(chance_.max() - chance_.min());
}

void ParticleSystem::add(float age) {
    float life = pick(this->life);
    if (age >= life || particles_.size() >= size_t(mostParticles)) return;
    // The root spreads them evenly over the ellipse; without it they would crowd in the middle.
    vec2 from = toward(pick({0, 360})) * std::sqrt(pick({0, 1})) * area / 2.f;
    vec2 speed = toward(pick(direction)) * pick(this->speed);
    Ref<Sprite> image = images.empty() ? nullptr : images[chance_() % images.size()];
    particles_.push_back({FlatPlace(object().world()), from, speed, age, life, pick(turn), pick(spin), pick(width), image});
}

vec2 ParticleSystem::positionAt(const Particle& particle, const FlatPlace& place, float age) const {
    vec2 position = place.toWorld(particle.from + particle.speed * age);
    position.y -= gravity * age * age / 2 * glm::length(place.up);
    return position;
}

// --- drawing -----------------------------------------------------------------------------------------------------------------

void ParticleSystem::draw(DrawList& list) {
    FlatPlace here(object().world());
    for (const Particle& particle : particles_) {
        const FlatPlace& place = detached ? particle.place : here;
        float share = particle.age / particle.life;
        Color color = along(colors, share, Color());
        float width = particle.width * along(growth, share, 1.f);
        if (width <= 0 || color.a <= 0) continue;
        if (tail > 0) drawTail(list, particle, place, width, color);

        const Placement& piece = particle.image ? particle.image->place() : Pages::white();
        vec2 size = particle.image ? particle.image->size() : vec2(1);
        float height = size.x > 0 ? width * size.y / size.x : 0;
        vec2 middle = positionAt(particle, place, particle.age);
        vec2 way = toward(particle.turn + particle.spin * particle.age);
        vec2 across = (place.right * way.x + place.up * way.y) * width / 2.f;
        vec2 up = (place.up * way.x - place.right * way.y) * height / 2.f;
        uint32_t packed = this->packed(color);
        Vertex* corner = list.addQuads(piece, 1);
        corner[0] = cornerOf(piece, {0, 0}, middle - across - up, packed);
        corner[1] = cornerOf(piece, {0, 1}, middle - across + up, packed);
        corner[2] = cornerOf(piece, {1, 1}, middle + across + up, packed);
        corner[3] = cornerOf(piece, {1, 0}, middle + across - up, packed);
    }
}

void ParticleSystem::drawTail(DrawList& list, const Particle& particle, const FlatPlace& place, float width, Color color) const {
    Ribbon::Point points[tailPoints];
    // The tail reaches no further back than the birth. Its points are in the world, so the width
    // needs the object's scale here.
    float length = std::min(tail, particle.age), scale = glm::length(place.up);
    for (int i = 0; i < tailPoints; ++i) {
        float share = float(i) / (tailPoints - 1);
        vec2 position = positionAt(particle, place, particle.age - length * share);
        points[i] = {position, width * scale * (1 - share) / 2, packed(color.withAlpha(color.a * (1 - share)))};
    }
    Ribbon::draw(list, nullptr, points);
}
