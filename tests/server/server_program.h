#pragma once

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>
#include <string>
#include <vector>

namespace testing {

// bin/game-server, running on its own on this machine. It ends with this object, or with the program that started it.
class ServerProgram {
public:
    // Listens when this returns. `options` are further words of its command line.
    ServerProgram(const std::string& program, const std::string& content, const std::string& data,
                  std::vector<std::string> options = {})
        : certificateFile_(data + "/server.crt") {
        options.insert(options.begin(), {program, "--content", content, "--data", data, "--port=0", "--web-port=0"});
        std::vector<char*> words;
        for (std::string& word : options) words.push_back(word.data());
        words.push_back(nullptr);
        int in[2], out[2];
        if (pipe2(in, O_CLOEXEC) != 0 || pipe2(out, O_CLOEXEC) != 0 || (id_ = fork()) < 0) {
            throw std::runtime_error("No process for the server");
        }
        if (id_ == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            dup2(in[0], STDIN_FILENO);
            dup2(out[1], STDOUT_FILENO);
            execv(words[0], words.data());
            _exit(127);
        }
        close(in[0]);
        close(out[1]);
        keys_ = in[1];
        screen_ = out[0];
        const std::string greeting = ReadLine();
        port_ = std::stoi(greeting.substr(greeting.find(':') + 1));
    }
    ~ServerProgram() {
        Kill();
        waitpid(id_, nullptr, 0);
        close(keys_);
        close(screen_);
    }
    ServerProgram(const ServerProgram&) = delete;
    ServerProgram& operator=(const ServerProgram&) = delete;

    pid_t Id() const { return id_; }
    int Port() const { return port_; }
    const std::string& CertificateFile() const { return certificateFile_; }
    // As a power cut would. From any thread.
    void Kill() const { kill(id_, SIGKILL); }

    // Returns what it says to that.
    std::string Type(std::string line) {
        line += '\n';
        if (write(keys_, line.data(), line.size()) < 0) throw std::runtime_error("The server has ended");
        return ReadLine();
    }

private:
    std::string ReadLine() {
        std::string line;
        for (char letter; read(screen_, &letter, 1) == 1; line += letter) {
            if (letter == '\n') return line;
        }
        throw std::runtime_error("The server has ended");
    }

    const std::string certificateFile_;
    pid_t id_ = 0;
    int keys_ = -1;
    int screen_ = -1;
    int port_ = 0;
};

}  // namespace testing
