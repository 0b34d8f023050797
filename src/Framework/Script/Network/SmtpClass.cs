using System.Net.Security;
using System.Net.Sockets;
using System.Text;
using MailKit.Net.Smtp;
using MailKit.Security;
using MimeKit;
using Zuz.Base;

namespace Zuz.Script;

/// <summary>Sends mails, such as a player's report with the log files.</summary>
public class SmtpClass
{
    private const int LongestWait = 15_000, LongestCall = 60_000, UsualPort = 25;

    /// <summary>Decides about a mail server's certificate; without it the system does.</summary>
    [NotForScripts]
    public static RemoteCertificateValidationCallback? CertificateCheck { get; set; }

    /// <summary>Blocks until the server has the mail. A login is only sent over an encrypted connection.</summary>
    /// <param name="mailSvr">Its name, and a port behind a colon if it is an unusual one.</param>
    /// <param name="account">Empty when the server wants no login.</param>
    /// <param name="AttachFile">Paths of text files by the names that they have in the mail.</param>
    /// <returns>False when the mail has not been sent.</returns>
    public static bool SendMail(
        string mailSvr,
        string addr,
        string account,
        string pwd,
        List<string>? ReciveAddrList,
        string? Subject,
        string? Content,
        Dictionary<string, string>? AttachFile)
    {
        if (ReciveAddrList is not { Count: > 0 }) return false;
        try
        {
            using var mail = Write(addr, ReciveAddrList, Subject, Content, AttachFile ?? []);
            LuaLock.Free(() => Send(mailSvr, account, pwd, mail));
            return true;
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
            return false;
        }
    }

    /// <summary>Goes to all others when the server refuses a receiver.</summary>
    private sealed class Letter(MimeMessage mail) : SmtpSendRequest(mail)
    {
        public override void OnRecipientNotAccepted(MailboxAddress recipient, SmtpResponse response) =>
            Log.Error($"{recipient.Address} gets no mail: {response.ResponseText}");
    }

    /// <summary>A server that says more than this wants to fill the memory.</summary>
    private sealed class Answers(Socket socket) : NetworkStream(socket, ownsSocket: true)
    {
        private const int Most = 1 << 20;
        private int received;

        public override int Read(byte[] buffer, int offset, int count) => Count(base.Read(buffer, offset, count));

        public override int Read(Span<byte> buffer) => Count(base.Read(buffer));

        private int Count(int count) => (received += count) <= Most ? count : throw new IOException("The mail server talks without end.");
    }

    private static MimeMessage Write(string from, List<string> receivers, string? subject, string? content, Dictionary<string, string> files)
    {
        var body = new BodyBuilder { TextBody = content };
        foreach (var (name, path) in files)
            body.Attachments.Add(name, Encoding.UTF8.GetBytes(LogDebug.ReadAllText2(path, FileAccess.Read, FileShare.ReadWrite)),
                new ContentType("text", "plain") { Charset = "utf-8" });
        return new([MailboxAddress.Parse(from)], receivers.Select(MailboxAddress.Parse), subject ?? "", body.ToMessageBody());
    }

    private static void Send(string server, string account, string password, MimeMessage mail)
    {
        try
        {
            Send(server, account, password, mail, SecureSocketOptions.Auto);
        }
        catch (SslHandshakeException) when (string.IsNullOrEmpty(account))
        {
            // Old servers offer an encryption that is none any more.
            Send(server, account, password, mail, SecureSocketOptions.None);
        }
    }

    private static void Send(string server, string account, string password, MimeMessage mail, SecureSocketOptions security)
    {
        var address = new Uri("smtp://" + server);
        var hasLogin = !string.IsNullOrEmpty(account);
        using var client = new SmtpClient
        {
            Timeout = LongestWait,
            // Who sends no password goes to any server, and encrypted is better than plain.
            ServerCertificateValidationCallback = hasLogin ? CertificateCheck : (_, _, _, _) => true,
            // Certificates of companies and schools name no list of withdrawn ones, and others name one that cannot be had everywhere.
            CheckCertificateRevocation = false,
        };
        // A server may go on for ever, a little at a time.
        using var limit = new CancellationTokenSource(LongestCall);
        var port = address.Port > 0 ? address.Port : UsualPort;
        var socket = Gateway.Open(address.Host, port, limit.Token).GetAwaiter().GetResult();
        using var closing = limit.Token.Register(socket.Dispose);
        client.Connect(new Answers(socket), address.Host, port, security, limit.Token);
        if (hasLogin)
        {
            if (!client.IsSecure) throw new AuthenticationException($"{server} offers no encryption, so it gets no password.");
            client.Authenticate(account, password, limit.Token);
        }

        client.Send(new Letter(mail), limit.Token);
        client.Disconnect(true);
    }
}
