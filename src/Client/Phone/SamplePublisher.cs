using System.Globalization;
using System.Text.Json;
using Karsk;

namespace Client.Phone;

/// <summary>
/// Stands in for the publisher of a phone game. It keeps accounts and purchases in the data folder, asks the player what a phone would ask,
/// and notes all other calls in the log.
/// </summary>
internal sealed class SamplePublisher
{
    private const string Wrapper = "com.karsk.support.KarskSDKWrapper.", Open = "com.karsk.sdk.KarskSdkOpenApi.";
    private const int Cancelled = -2, FirstNumber = 10001;

    private readonly PhoneScreen screen = new();
    private readonly Lock writing = new();
    private readonly string file;
    private Books books;

    /// <summary>Changes that the disk has not taken yet.</summary>
    private Action? unsaved;

    /// <summary>Wants to know when the player changes to another account.</summary>
    private KarskSDKLoginCallback? listener;

    private SamplePublisher(Device device)
    {
        file = Path.Combine(device.Folders.Data, "publisher.json");
        books = Read() ?? new();
    }

    /// <summary>Lets a phone offer all of this.</summary>
    public static void Install(Device device)
    {
        var phone = device.Phone;
        if (phone.Knows(Wrapper.TrimEnd('.'))) return;
        SampleMessages.Install(device);
        var publisher = new SamplePublisher(device);
        // Most calls are only worth a line in the log.
        foreach (var name in KarskSDK_Android.Names.Where(name => !phone.Offers(name))) phone.On(name, values => Note(name, values));
        phone.On("com.karsk.sdk.callback.KarskCallBackCode.KARSK_LOGIN_CANCEL", _ => Cancelled);
        foreach (var name in (string[])["guestLogin", "awLogin", "thridLogin"])
            phone.On(Wrapper + name, values => publisher.AskLogin((KarskSDKLoginCallback)values[0]!));
        phone.On(Wrapper + "logout", _ => publisher.Keep(() => publisher.books.Current = null));
        phone.On(Wrapper + "initSDKCallback", values => publisher.listener = (KarskSDKLoginCallback)values[0]!);
        phone.On(Wrapper + "channelSwitchAccount", _ => publisher.LeaveAccount());
        phone.On(Wrapper + "visitor", _ => publisher.books.Current is null);
        phone.On(Wrapper + "userBind", values => publisher.Bind((int)values[0]!, (KarskBindingCallback)values[1]!));
        phone.On(Wrapper + "getLatestSession", values => publisher.TellSession((KarskSdkLastSessionCallback)values[0]!));
        phone.On(Wrapper + "getThirdUserInfo", _ => publisher.books.Current?.getOpenInfo() ?? "");
        phone.On(Wrapper + "pay", values => publisher.AskPayment(values, (KarskSdkPayCallback)values[9]!));
        phone.On(Wrapper + "awPay", values => publisher.AskPayment(values, (KarskSdkPayCallback)values[8]!));
        foreach (var name in (string[])["openUrl", "openUrlAddLoading"]) phone.On(Wrapper + name, values => device.OpenAddress((string)values[0]!));
        foreach (var name in (string[])["uuid", "imeiMD5", "radid", "rsid"]) phone.On(Wrapper + name, _ => $"{name}-{publisher.books.Installation}");
        phone.On(Wrapper + "aiHelpInit", values => Later(((KarskSdkAIHelpInitCallBack)values[4]!).onInitialized));
        phone.On(Wrapper + "aiHelpShowConversation", _ => publisher.Say("The people who help players would answer here."));
        phone.On(Open + "currentUser", _ => publisher.books.Current);
        phone.On(Open + "getSPUtils", _ => null);
        phone.On(Open + "queryGoogleProductInfoById",
            values => Later(() => ((QueryDetailCallback)values[1]!).success($$"""{"productId":{{JsonSerializer.Serialize(values[0])}},"price":"0.99"}""")));
        phone.On(Open + "facebookShareUrL", values => publisher.AskShare((string)values[0]!, (KarskSDKShareCallback)values[1]!));
        phone.On("com.meituan.android.walle.WalleChannelReader.getChannel", _ => "toy shop");
        phone.On("toastMessage", values => publisher.Say((string)values[0]!));
        device.Quitting += () =>
        {
            // There may be room again.
            if (publisher.unsaved is not null) publisher.Keep(() => { });
        };
    }

    private object? AskLogin(KarskSDKLoginCallback asker)
    {
        var known = books.Accounts.TakeLast(2).Reverse().Select(account => (account.Name, (Action)(() => Enter(account))));
        screen.Ask("Who is playing?", "Your camp waits. Choose your player, or begin as a new one.", "captain",
            [.. known, ("New player", () => Enter(Add())), ("Not now", () => asker.onError(Cancelled, "The player has given up."))]);
        return null;

        void Enter(Account account)
        {
            Keep(() => books.Current = account);
            asker.onLogin(account);
        }
    }

    private object? LeaveAccount()
    {
        Keep(() => books.Current = null);
        return listener is { } asker ? Later(() => asker.onSwitch("")) : null;
    }

    private Account Add()
    {
        var account = new Account { Token = Guid.NewGuid().ToString("N") };
        Keep(() =>
        {
            account.Number = FirstNumber + books.Accounts.Count;
            account.Name = $"Player {account.Number}";
            books.Accounts.Add(account);
        });
        return account;
    }

    private object? Bind(int platform, KarskBindingCallback asker)
    {
        if (books.Current is not { } account) Later(() => asker.onError("Nobody is logged in."));
        else if (account.Platforms.Contains(platform)) Later(asker.hasBound);
        else
        {
            Keep(() => books.Accounts.Find(known => known.Number == account.Number)?.Platforms.Add(platform));
            Later(() => asker.onSuccess(account));
        }

        return null;
    }

    private object? TellSession(KarskSdkLastSessionCallback asker) => Later(() =>
    {
        if (books.Current is { } account) asker.success(account.Token);
        else asker.failure(Cancelled, "Nobody is logged in.");
    });

    /// <summary>An order begins with server, player, amount, item and number.</summary>
    private object? AskPayment(object?[] order, KarskSdkPayCallback asker)
    {
        var amount = order[2];
        var item = order[3];
        var number = order[4] as string ?? "";
        var currency = order[7];
        screen.Ask("Shop", $"{item}\n{amount} {currency}. This is a toy shop: it costs nothing.", "money bag",
        [
            ("Buy", () =>
            {
                Keep(() => books.Purchases.Add(new(number, $"{item}", $"{amount} {currency}", DateTime.UtcNow)));
                asker.onResponse(0, number);
            }),
            ("Not now", () => asker.onErrorResponse(Cancelled, "The player has given up.")),
        ]);
        return null;
    }

    private object? AskShare(string address, KarskSDKShareCallback asker)
    {
        screen.Ask("Tell your friends", address, "megaphone", [("Share", asker.onSuccess), ("Not now", asker.onCancel)]);
        return null;
    }

    private object? Say(string text)
    {
        screen.Toast(text);
        return null;
    }

    private static object? Later(Action answer)
    {
        Task.Run(answer);
        return null;
    }

    private static object? Note(string name, object?[] values)
    {
        Log.Info($"{name}({string.Join(", ", values.Select(value => value is PhoneCalls ? "phone" : Convert.ToString(value, CultureInfo.InvariantCulture)))})");
        return null;
    }

    private object? Keep(Action change)
    {
        using (Blocking.Hold(writing))
        {
            unsaved += change;
            // Another window may have written since, where somebody else plays.
            if (Read() is { } newest)
            {
                newest.CurrentNumber = books.CurrentNumber;
                books = newest;
                unsaved();
            }
            else
            {
                change();
            }

            try
            {
                WholeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(books));
                unsaved = null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Whoever waits for an answer must get it also when the disk is full.
                Log.Warn($"Accounts and purchases cannot be kept now: {error.Message}");
            }
        }

        return null;
    }

    private Books? Read()
    {
        try
        {
            if (File.Exists(file)) return JsonSerializer.Deserialize<Books>(OwnFile.ReadAllText(file));
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{file} cannot be read: {error.Message}");
        }

        return null;
    }

    private sealed class Books
    {
        public string Installation { get; set; } = Guid.NewGuid().ToString("N");
        public List<Account> Accounts { get; set; } = [];
        public int CurrentNumber { get; set; }
        public List<Purchase> Purchases { get; set; } = [];

        [System.Text.Json.Serialization.JsonIgnore]
        public Account? Current
        {
            get => Accounts.Find(account => account.Number == CurrentNumber);
            set => CurrentNumber = value?.Number ?? 0;
        }
    }

    private sealed class Account : IKarskUser
    {
        public int Number { get; set; }
        public string Name { get; set; } = "";
        public string Token { get; set; } = "";
        public List<int> Platforms { get; set; } = [];

        public string getSession() => Token;

        public int getUserId() => Number;

        public string getOpenInfo() => JsonSerializer.Serialize(new { name = Name });
    }

    private sealed record Purchase(string Order, string Item, string Price, DateTime Time);
}
