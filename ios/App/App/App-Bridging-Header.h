#import <UIKit/UIKit.h>

#import <AlipaySDK/AlipaySDK.h>
#import <WechatOpenSDK/WXApi.h>
