/*
 * Speaks enough SMTP on a loopback port to accept mails, and shows them at /mail of the local
 * service to whoever brings its secret. Open starts the listener and passes Serve to Listen; Serve
 * greets a client and runs a Talk over the plain stream. If that Talk ends with true, after
 * STARTTLS, Serve encrypts the same connection and runs a second Talk, which starts without login,
 * sender or receivers. Talks of different clients share the queues Lines and Mails.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Client.Service;

/// <summary>Takes mails on a port of its own and keeps them in memory.</summary>
public sealed class MailServer : Feature
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);

    /// <summary>A mail as it came.</summary>
    /// <param name="Login">Name and password, between zero characters; empty when none was sent.</param>
    public sealed record Mail(string From, IReadOnlyList<string> To, string Text, string Login, bool IsEncrypted);

    public ConcurrentQueue<Mail> Mails { get; } = new();

    /// <summary>Every line that clients have sent.</summary>
    public ConcurrentQueue<string> Lines { get; } = new();

    /// <summary>Whether a connection can be encrypted.</summary>
    public bool OffersEncryption { get; set; } = true;

    /// <summary>
    /// The port is 0 until Open has started the listener, as the system picks a free one only then.
    /// </summary>
    public string Address => listener.LocalEndpoint.ToString()!;

    public override void Open(LocalService service)
    {
        // Must come first: the description of the route below is built at once and contains the
        // port.
        listener.Start();
        service.On("/mail", visit => visit.Query.GetValueOrDefault("secret") == service.Secret
            ? visit.SendJson(Mails.Select(mail => new { mail.From, mail.To, mail.Text }))
            : visit.Fail(403), $"the mails that came to {Address}; takes the secret as a query");
        _ = Listen(listener, Serve);
    }

    public override void Close() => listener.Stop();

    private async Task Serve(TcpClient client)
    {
        using var _ = client;
        // Adds up the bytes read from all clients of this server; beyond 64 MiB a read throws an
        // IOException, which ends the connection below.
        var plain = new Incoming(client.Client, this);
        try
        {
            var talk = new Talk(this, plain);
            await talk.Say("220 Welcome").ConfigureAwait(false);
            if (!await talk.Run().ConfigureAwait(false)) return;
            await using var secure = await Certificate.Secure(client.Client, plain, default).ConfigureAwait(false);
            // Sends no second greeting, since the client speaks first after the handshake.
            // IsEncrypted makes EHLO offer AUTH PLAIN instead of STARTTLS.
            await new Talk(this, secure) { IsEncrypted = true }.Run().ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or SocketException or System.Security.Authentication.AuthenticationException)
        {
            // The other side has gone, or does not trust this one.
        }
    }

    /// <summary>One connection, or what follows once it is encrypted.</summary>
    private sealed class Talk(MailServer server, Stream stream)
    {
        /// <summary>
        /// Reads ahead, so a client has to wait for "220 Go" before its handshake: bytes already
        /// buffered here would not reach the encryption. The stream stays open because Serve goes
        /// on using it.
        /// </summary>
        private readonly StreamReader reader = new(stream, Encoding.UTF8, false, 1024, leaveOpen: true);
        private string from = "", login = "";
        private List<string> receivers = [];

        public bool IsEncrypted { get; init; }

        public ValueTask Say(string line) => stream.WriteAsync(Encoding.ASCII.GetBytes(line + "\r\n"));

        /// <returns>True when the connection is to be encrypted now.</returns>
        public async Task<bool> Run()
        {
            while (await reader.ReadLineAsync().ConfigureAwait(false) is { } line)
            {
                server.Lines.Enqueue(line);
                // "mail FROM:<a@b>" becomes MAIL and "FROM:<a@b>"; a line without a space, such as
                // "quit", is all command with an empty argument.
                var (command, argument) = line.Split(' ', 2) is [var name, var rest] ? (name.ToUpperInvariant(), rest) : (line.ToUpperInvariant(), "");
                switch (command)
                {
                    case "EHLO" or "HELO":
                        if (server.OffersEncryption && !IsEncrypted) await Say("250-Hello\r\n250 STARTTLS").ConfigureAwait(false);
                        else await Say("250-Hello\r\n250 AUTH PLAIN").ConfigureAwait(false);
                        break;
                    case "STARTTLS":
                        await Say("220 Go").ConfigureAwait(false);
                        return true;
                    case "AUTH":
                        // Takes the last word: "PLAIN AGJvYgBwdw==" gives a zero character, "bob",
                        // another zero and "pw". The login then stays for all later mails of this
                        // Talk.
                        login = Encoding.UTF8.GetString(Convert.FromBase64String(argument.Split(' ')[^1]));
                        await Say("235 Fine").ConfigureAwait(false);
                        break;
                    case "MAIL":
                        from = AddressIn(argument);
                        // A new list instead of Clear, because a mail already kept holds the old
                        // one itself.
                        receivers = [];
                        await Say("250 Fine").ConfigureAwait(false);
                        break;
                    // Has to stand before the general RCPT. The refused receiver is not added,
                    // while the others of the mail remain.
                    case "RCPT" when argument.Contains("nobody"): await Say("550 Not here").ConfigureAwait(false); break;
                    case "RCPT":
                        receivers.Add(AddressIn(argument));
                        await Say("250 Fine").ConfigureAwait(false);
                        break;
                    case "DATA":
                        await Say("354 Go").ConfigureAwait(false);
                        server.Mails.Enqueue(new(from, receivers, await ReadText().ConfigureAwait(false), login, IsEncrypted));
                        await Say("250 Taken").ConfigureAwait(false);
                        break;
                    // A web page has written a mail into a form. Any could fill the memory so.
                    case "POST": return false;
                    case "QUIT":
                        await Say("221 Bye").ConfigureAwait(false);
                        return false;
                    default: await Say(command is "NOOP" or "RSET" ? "250 Fine" : "502 Unknown").ConfigureAwait(false); break;
                }
            }

            return false;
        }

        /// <summary>
        /// "FROM:&lt;a@b&gt; SIZE=9" gives "a@b", and "FROM:&lt;&gt;" an empty sender.
        /// </summary>
        private static string AddressIn(string argument) => argument[(argument.IndexOf('<') + 1)..argument.IndexOf('>')];

        private async Task<string> ReadText()
        {
            var text = new StringBuilder();
            // A lone dot ends the mail, as does the end of the connection. Senders double a dot
            // that begins a line, so "..x" is kept as ".x".
            while (await reader.ReadLineAsync().ConfigureAwait(false) is { } line && line != ".")
                text.Append(line.StartsWith('.') ? line[1..] : line).Append('\n');
            return text.ToString();
        }
    }
}
