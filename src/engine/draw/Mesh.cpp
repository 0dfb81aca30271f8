/*
 * Reads meshes from text and builds them from points and triangles. The reader goes through the
 * lines once: the counts, then bones, points and triangles, in this order because points are
 * checked against the bones and triangles against the points. Only when all of it is read is a
 * mesh made and given its bones and pulls; a fault gives a log line and an empty reference
 * instead.
 */
#include "engine/draw/Mesh.h"

#include <cmath>

#include "engine/assets/Resources.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {
// The numbers of 65536 points end at 65535, the most that the uint16_t of a corner holds. Bones
// are also limited by the array of 64 places in FigurePart::draw.
constexpr int mostPoints = 65536, mostTriangles = 65536, mostBones = 64;
constexpr float furthest = 1e6f;  // from the origin
}  // namespace

/// Takes the lines one after the other; the first fault ends it.
class MeshReader {
public:
    MeshReader(std::string_view text, std::string_view path) : lines_(split(text, "\n")), path_(path) {}

    Ref<Mesh> read() {
        auto counts = line().starts_with("mesh ") ? numbers(3, 3, 1) : std::vector<float>();
        if (counts.empty()) return fault("is no mesh");
        int bones = count(counts[0], mostBones), points = count(counts[1], mostPoints), triangles = count(counts[2], mostTriangles);
        // Checked first, because the reading below does not look for the end of the lines. "mesh 2
        // 4 2" needs 1 + 2 + 4 + 2 = 9 lines; further ones are ignored.
        if (bones < 0 || points < 0 || triangles < 0 || lines_.size() < size_t(1) + bones + points + triangles)
            return fault("has other numbers of bones, points and triangles than it says");
        for (int i = 0; i < bones; ++i)
            if (!readBone()) return fault("no bone");
        for (int i = 0; i < points; ++i)
            if (!readPoint()) return fault("no point");
        std::vector<int> corners;
        for (int i = 0; i < triangles; ++i)
            if (!readTriangle(corners)) return fault("no triangle");
        // Moves the points away, so the triangles have to be checked before.
        auto mesh = make<Mesh>(std::move(points_), corners);
        mesh->bones_ = std::move(bones_);
        mesh->pulls_ = std::move(pulls_);
        return mesh;
    }

private:
    std::string_view line() const { return lines_[at_]; }

    /// Of the next line, behind the first `skipped` words. None if there are too few, too many, or others than numbers.
    std::vector<float> numbers(size_t least, size_t most, size_t skipped = 0) {
        std::vector<float> found;
        // Moves on even from a bad line, so that fault() logs its number counted from 1.
        std::vector<Text> words = split(trimmed(lines_[at_++]), " ");
        if (words.size() < least + skipped || words.size() > most + skipped) return {};
        for (size_t i = skipped; i < words.size(); ++i) {
            auto number = readFloat(words[i]);
            // The negated comparison refuses NaN too.
            if (!number || !(std::abs(*number) <= furthest)) return {};
            found.push_back(*number);
        }
        return found;
    }

    // Gives -1 for anything but a whole number from 0 to `most`: 3 stays 3, 2.5 becomes -1. If
    // `most` is -1, as for an empty list, nothing passes.
    static int count(float number, int most) { return number >= 0 && number <= float(most) && number == std::floor(number) ? int(number) : -1; }

    bool readBone() {
        // Taken before numbers() moves on to the next line.
        std::string_view name = line().substr(0, line().find(' '));
        auto position = numbers(2, 2, 1);
        if (position.empty()) return false;
        bones_.push_back({name, {position[0], position[1]}});
        return true;
    }

    /// x, y, then the shares of the picture, then in turn a bone's number and its weight.
    bool readPoint() {
        auto n = numbers(4, 12);
        // Four numbers without bones, otherwise 6, 8, 10 or 12: one to four pairs of bone and
        // weight.
        if (n.empty() || n.size() % 2 || (n.size() > 4) != !bones_.empty()) return false;
        points_.push_back({{n[0], n[1]}, {n[2], n[3]}});
        if (bones_.empty()) return true;

        Mesh::Pull pull;
        float whole = 0;
        for (size_t i = 4, used = 0; i < n.size(); i += 2) {
            int bone = count(n[i], int(bones_.size()) - 1);
            if (bone < 0 || n[i + 1] < 0) return false;
            // Leaves no gap among the weights, since FigurePart::draw stops at the first zero.
            if (n[i + 1] == 0) continue;
            pull.bones[used] = uint8_t(bone);
            whole += pull.weights[used++] = n[i + 1];
        }
        // Too little to divide by. Otherwise weights of 1 and 3 become 0.25 and 0.75.
        if (whole < 1e-3f) return false;
        for (float& weight : pull.weights) weight /= whole;
        pulls_.push_back(pull);
        return true;
    }

    bool readTriangle(std::vector<int>& corners) {
        auto numbers = this->numbers(3, 3);
        for (float number : numbers) {
            int point = count(number, int(points_.size()) - 1);
            if (point < 0) return false;
            corners.push_back(point);
        }
        return !numbers.empty();
    }

    Ref<Mesh> fault(std::string_view what) const {
        logContent(path_, int(at_), what);
        return {};
    }

    std::vector<Text> lines_;
    std::string_view path_;
    size_t at_ = 0;
    std::vector<Mesh::Bone> bones_;
    std::vector<Mesh::Point> points_;
    std::vector<Mesh::Pull> pulls_;
};

// Points beyond the limit are cut off first, so that triangles naming them are dropped as well.
// One or two numbers left over at the end make no triangle.
Mesh::Mesh(std::vector<Point> points, const std::vector<int>& triangles) : points_(std::move(points)) {
    if (points_.size() > size_t(mostPoints)) points_.resize(mostPoints);
    auto exists = [this](int point) { return point >= 0 && size_t(point) < points_.size(); };
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        if (!exists(triangles[i]) || !exists(triangles[i + 1]) || !exists(triangles[i + 2])) continue;
        for (size_t k = 0; k < 3; ++k) corners_.push_back(uint16_t(triangles[i + k]));
    }
}

Ref<Mesh> Mesh::read(std::string_view text, std::string_view path) { return MeshReader(text, path).read(); }

namespace {
Ref<Asset> decodeMesh(std::string&& bytes, const Text& path) { return Mesh::read(bytes, path); }
// Setting this at the start of the program registers the reader; the value itself is not read.
[[maybe_unused]] const bool meshRegistered = addAssetReader({&typeid(Mesh), {".mesh"}, decodeMesh});
}  // namespace
