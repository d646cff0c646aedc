#include "Tune.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>

namespace baker {

namespace {

constexpr float WEAK_BEAT = 0.85f;  // volume of notes that don't start with the first beat of a bar

[[noreturn]] void Refuse(const std::string& what, const std::string& text) {
    throw std::runtime_error("expected " + what + ", found \"" + text + "\"");
}

/// Reads a note such as "C", "F#" or "Bb" at the start of a text, and moves `text` behind it. Returns its half tones above C.
int ReadLetter(const char*& text, const std::string& whole) {
    constexpr std::string_view STEPS = "C D EF G A B";
    size_t step = *text == ' ' || *text == '\0' ? std::string_view::npos : STEPS.find(*text);
    if (step == std::string_view::npos) Refuse("a note or chord from A to G", whole);
    int tone = static_cast<int>(step);
    ++text;
    if (*text == '#') ++tone, ++text;
    else if (*text == 'b') --tone, ++text;
    return tone;
}

/// Returns the half tones above C of a step of a chord such as "Am" or "G7". Roots above F# are an octave lower, so that chords don't lie far
/// from one another.
int ChordTone(const std::string& chord, int step) {
    using Scale = std::array<int, 7>;
    constexpr Scale MAJOR = {0, 2, 4, 5, 7, 9, 11}, MINOR = {0, 2, 3, 5, 7, 8, 10}, SEVENTH = {0, 2, 4, 5, 7, 9, 10};
    const char* kind = chord.c_str();
    int root = ReadLetter(kind, chord);
    if (root > 6) root -= 12;
    std::string_view rest = kind;
    if (rest != "" && rest != "m" && rest != "7") Refuse("a chord such as C, Am or G7", chord);
    const Scale& scale = rest == "m" ? MINOR : rest == "7" ? SEVENTH : MAJOR;
    return root + (step - 1) / 7 * 12 + scale[static_cast<size_t>((step - 1) % 7)];
}

/// Returns the frequency of a note as a multiple of 440 Hz, the pitch for which instruments are written.
float Pitch(const std::string& note, const std::string& chord, int octave) {
    if (note == "x") return 1;
    int tone = 0;
    if (std::isdigit(static_cast<unsigned char>(note[0]))) {
        if (chord.empty()) throw std::runtime_error("the step \"" + note + "\" needs a tune with \"chords\"");
        tone = ChordTone(chord, std::max(std::atoi(note.c_str()), 1));
    } else {
        const char* text = note.c_str();
        tone = ReadLetter(text, note);
        if (!std::isdigit(static_cast<unsigned char>(*text))) Refuse("a note with its octave, such as C4 or F#3", note);
        octave = std::atoi(text);
    }
    constexpr int TONE_440 = 12 * 4 + 9;
    return std::exp2(static_cast<float>(tone + 12 * octave - TONE_440) / 12);
}

class Player {
public:
    Player(const Tune& tune, const Instruments& instruments) : tune_(tune), instruments_(instruments) {
        if (tune.IsLoop()) mix_.resize(2 * Moment(static_cast<double>(tune.chords.size()) * tune.meter));
    }

    void Add(const Voice& voice) {
        double last = voice.bars[1] > 0 ? voice.bars[1] : static_cast<double>(tune_.chords.size());
        double end = last * tune_.meter, beat = (voice.bars[0] - 1) * tune_.meter;
        do {
            double before = beat;
            for (const std::string& line : voice.notes) {
                std::istringstream words(line);
                for (std::string word; words >> word;) beat += PlayWord(voice, word, beat);
            }
            if (beat == before) throw std::runtime_error("the voice \"" + voice.instrument + "\" has no notes");
        } while (beat < end - 0.001);
        if (tune_.IsLoop() && beat > end + 0.001)
            throw std::runtime_error("the notes of the voice \"" + voice.instrument + "\" are longer than their bars");
    }

    Samples Take() { return std::move(mix_); }

private:
    size_t Moment(double beat) const { return static_cast<size_t>(beat * 60 / static_cast<double>(tune_.tempo) * RATE); }

    /// Plays what a word of the notes says, and returns how many beats it lasts.
    double PlayWord(const Voice& voice, std::string word, double beat) {
        double beats = 1;
        if (size_t mark = word.find_first_of("/*"); mark != std::string::npos) {
            double factor = std::atof(word.c_str() + mark + 1);
            if (factor <= 0) Refuse("a length above 0, such as C4*2 or C4/2", word);
            beats = word[mark] == '*' ? factor : 1 / factor;
            word.resize(mark);
        }
        if (word == "-") return beats;
        auto bar = static_cast<size_t>((beat + 0.001) / tune_.meter);
        std::string chord = tune_.IsLoop() ? tune_.chords[bar % tune_.chords.size()] : "";
        bool isFirst = std::fmod(beat + 0.001, tune_.meter) < 0.01;
        std::istringstream together(word);
        for (std::string note; std::getline(together, note, '+');)
            Strike(Sound(voice.instrument, Pitch(note, chord, voice.octave)), voice, isFirst ? 1 : WEAK_BEAT, Moment(beat));
        return beats;
    }

    const Samples& Sound(const std::string& instrument, float pitch) {
        Samples& known = sounds_[{instrument, pitch}];
        if (known.empty()) known = Synthesise(instruments_(instrument), pitch);
        return known;
    }

    /// Adds a sound to the mix. In a loop, what rings past the end goes on at the start, so that no seam can be heard.
    void Strike(const Samples& sound, const Voice& voice, float strength, size_t start) {
        if (!tune_.IsLoop()) mix_.resize(std::max(mix_.size(), 2 * (start + sound.size())));
        float left = strength * voice.volume * std::min(1.0f, 1 - voice.pan), right = strength * voice.volume * std::min(1.0f, 1 + voice.pan);
        size_t at = 2 * start;
        for (float sample : sound) {
            if (at >= mix_.size()) at = 0;
            mix_[at] += sample * left;
            mix_[at + 1] += sample * right;
            at += 2;
        }
    }

    const Tune& tune_;
    const Instruments& instruments_;
    std::map<std::pair<std::string, float>, Samples> sounds_;
    Samples mix_;
};

}  // namespace

bool Tune::HasVersions() const {
    return std::ranges::any_of(voices, [](const Voice& voice) { return voice.only != Version::Both; });
}

Samples Play(const Tune& tune, Version version, const Instruments& instruments) {
    Player player(tune, instruments);
    for (const Voice& voice : tune.voices)
        if (voice.only == Version::Both || voice.only == version) player.Add(voice);
    return player.Take();
}

}  // namespace baker
