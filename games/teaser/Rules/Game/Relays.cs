/*
 * Small components that sit on an object and pass on what happens to it. MouseCB, PhysicsCB and
 * AniCallBack forward touches, contacts and the end of a motion to delegates that other code
 * fills. AutoRecover waits for the end of an emitter and returns its object to Pool, and so
 * completes what ParticleMgr.Play began. I18nImgSwitch listens for a change of language while it
 * is enabled and chooses a sprite by language and game key.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts.Common
{
    /// <summary>Hands on what a finger does to its object.</summary>
    public sealed class MouseCB : Component, IColliderTouch
    {
        /// <summary>
        /// Listeners receive the object of this component, so one method can serve many objects.
        /// </summary>
        [NotStored] public Action<SceneObject>? Enter, Over, Exit, Down, Drag, Up;

        void IColliderTouch.OnTouchEnter() => Enter.Tell(Object);

        void IColliderTouch.OnTouchOver() => Over.Tell(Object);

        void IColliderTouch.OnTouchExit() => Exit.Tell(Object);

        void IColliderTouch.OnTouchDown() => Down.Tell(Object);

        void IColliderTouch.OnTouchDrag() => Drag.Tell(Object);

        void IColliderTouch.OnTouchUp() => Up.Tell(Object);
    }

    /// <summary>Hands on what its object meets.</summary>
    public sealed class PhysicsCB : Component, IContactHooks, ITriggerHooks
    {
        /// <summary>
        /// Solid contacts bring a Contact, triggers the other Collider, hence two sets of
        /// delegates.
        /// </summary>
        [NotStored] public Action<SceneObject, Contact>? CEnter, CStay, CExit;
        [NotStored] public Action<SceneObject, Collider>? TEnter, TStay, TExit;

        void IContactHooks.OnContactEnter(Contact contact) => Tell(CEnter, contact);

        void IContactHooks.OnContactStay(Contact contact) => Tell(CStay, contact);

        void IContactHooks.OnContactExit(Contact contact) => Tell(CExit, contact);

        void ITriggerHooks.OnTriggerEnter(Collider other) => Tell(TEnter, other);

        void ITriggerHooks.OnTriggerStay(Collider other) => Tell(TStay, other);

        void ITriggerHooks.OnTriggerExit(Collider other) => Tell(TExit, other);

        /// <summary>
        /// Object and news travel as an argument, so the static lambda captures nothing and no
        /// closure is made for each call.
        /// </summary>
        private void Tell<T>(Action<SceneObject, T>? listeners, T met) =>
            listeners.Tell((Object, met), static (listener, news) => listener(news.Object, news.met));
    }
}

namespace KeshPuzzlewick.Scripts
{
    /// <summary>A motion calls it at its end.</summary>
    public sealed class AniCallBack : Component
    {
        [NotStored] public Action<Animator?>? DeadEndCallback;

        /// <summary>
        /// Listeners get null when the object has no Animator.
        /// </summary>
        public void DeadEnd() => DeadEndCallback.Tell(Get<Animator>());
    }

    /// <summary>Gives an effect back to its pool when it is over.</summary>
    public sealed class AutoRecover : Component
    {
        [NotStored] public Action<Emitter>? Callback;

        /// <summary>
        /// Needs an Emitter on the same object already at creation; ParticleMgr checks for one
        /// before it adds this component.
        /// </summary>
        protected override void OnCreate() => Get<Emitter>()!.Ended += emitter =>
        {
            // An end that comes while this is inactive is passed over: no callback, no push, no
            // removal.
            if (!IsActive) return;
            // Listeners are told first, while the effect is still out of the pool and cannot be
            // handed to someone else.
            Callback.Tell(emitter);
            Pool.Instance.Push(Object);
            ParticleMgr.Instance.Remove(emitter);
        };
    }

    /// <summary>Shows the picture for the language of the player and the shop that the build is for.</summary>
    public sealed class I18nImgSwitch : Component
    {
        public const string AnyKey = "all";

        [Stored]
        public sealed class LanguageImgItem
        {
            public LanguageType languageType;
            public List<GamekeyImgItem> gamekeyList = [];
        }

        [Stored]
        public sealed class GamekeyImgItem
        {
            public string gamekey = AnyKey;
            public Sprite? sprite;
        }

        public List<LanguageImgItem> languageList = [];

        /// <summary>
        /// The language is read from ResourceLoad.CurLang; the argument is there to fit the event,
        /// which is why OnEnable can pass default. CurLang must therefore be set before
        /// CHANGE_LANGUAGE is triggered.
        /// </summary>
        public void RefreshImg(LanguageType newType)
        {
            // Entries without pictures go first, so a language with an empty list counts as
            // missing and the first language that has pictures steps in. Several entries for one
            // language are joined.
            var languages = languageList.Where(item => item.gamekeyList is { Count: > 0 }).GroupBy(item => item.languageType).ToList();
            var spoken = languages.Find(language => language.Key == ResourceLoad.CurLang) ?? languages.FirstOrDefault();
            var pictures = spoken?.SelectMany(item => item.gamekeyList).ToList() ?? [];
            var key = UrlManager.Instance.GetGameKey();
            // An exact key wins over "all" wherever it stands in the list. With neither, the image
            // keeps the sprite it has.
            var found = pictures.FirstOrDefault(picture => picture.gamekey == key) ?? pictures.FirstOrDefault(picture => picture.gamekey == AnyKey);
            if (found is not null && Get<Image>() is { } image) image.Sprite = found.sprite;
        }

        protected override void OnEnable()
        {
            // Changes made while this was disabled were not heard, so the picture is also chosen
            // anew right here.
            SampleFrame02.Scripts.Base.Manager.Manager.EventManager.Instance.AddListener<LanguageType>(EventDefine.CHANGE_LANGUAGE, RefreshImg);
            RefreshImg(default);
        }

        /// <summary>
        /// Existing may be null, and then there is nothing to leave.
        /// </summary>
        protected override void OnDisable() =>
            SampleFrame02.Scripts.Base.Manager.Manager.EventManager.Existing?.RemoveListener<LanguageType>(EventDefine.CHANGE_LANGUAGE, RefreshImg);
    }
}
