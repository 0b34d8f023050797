using System.Net.Security;
using System.Text;
using MailKit;
using MailKit.Net.Smtp;
using MailKit.Security;
using MimeKit;
using Zuz.Base;

namespace Zuz.Script;

/// <summary>Sends mails, such as a player's report with the log files.</summary>
public class SmtpClass
{
    private const int LongestWait = 15_000;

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
        string Subject,
        string Content,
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

    private static MimeMessage Write(string from, List<string> receivers, string subject, string content, Dictionary<string, string> files)
    {
        var body = new BodyBuilder { TextBody = content };
        foreach (var (name, path) in files)
            body.Attachments.Add(name, Encoding.UTF8.GetBytes(LogDebug.ReadAllText2(path, FileAccess.Read, FileShare.ReadWrite)), new ContentType("text", "plain"));
        return new([MailboxAddress.Parse(from)], receivers.Select(MailboxAddress.Parse), subject, body.ToMessageBody());
    }

    private static void Send(string server, string account, string password, MimeMessage mail)
    {
        var address = new Uri("smtp://" + server);
        using var client = new SmtpClient { Timeout = LongestWait, ServerCertificateValidationCallback = CertificateCheck };
        var hasLogin = !string.IsNullOrEmpty(account);
        client.Connect(address.Host, Math.Max(0, address.Port), hasLogin ? SecureSocketOptions.Auto : SecureSocketOptions.None);
        if (hasLogin)
        {
            if (!client.IsSecure) throw new AuthenticationException($"{server} offers no encryption, so it gets no password.");
            client.Authenticate(account, password);
        }

        client.Send(new SendRequest(mail));
        client.Disconnect(true);
    }
}
